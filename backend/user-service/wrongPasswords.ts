import { Refusal } from '../reply'
import { day, now, table } from '../world'
import { isPassword } from './users'

/** Wrong passwords in a row. A stranger's, from elsewhere, don't keep the owner out. */
interface Guesses {
  id: number
  /** What the password opens. */
  opens: number
  address: string
  count: number
  /** Until then no password from there is looked at, not even the right one. */
  pausedUntil: number
}

const forgiven = 5
const firstPause = 15_000
const longestPause = 15 * 60_000

/** Passwords of one kind, which can't be guessed in a hurry as long as wrong ones are counted. `fits` knows the right one. */
export function guarded<Locked extends { id: number }>(
  name: string,
  fits: (password: string, locked: Locked) => boolean,
  title = '密码',
) {
  const guesses = table<Guesses>(name)
  const from = (address: string, { id }: { id: number }) =>
    guesses.where('opens', id).find((guess) => guess.address === address)
  return {
    isRight(password: string, locked: Locked, address: string) {
      const known = from(address, locked)
      const pause = Math.ceil(((known?.pausedUntil ?? 0) - now()) / 1000)
      if (pause > 0) throw new Refusal(`${title}错误次数过多，请${pause}秒后再试`)
      const isRight = fits(password, locked)
      if (isRight && known) guesses.remove(known)
      return isRight
    },
    countWrong(locked: { id: number }, address: string) {
      guesses.rows.filter(({ pausedUntil }) => pausedUntil < now() - day).forEach(guesses.remove)
      const guess = from(address, locked) ?? guesses.add({ opens: locked.id, address, count: 0, pausedUntil: 0 })
      guess.count++
      const pause = guess.count < forgiven ? 0 : firstPause * 2 ** (guess.count - forgiven)
      guess.pausedUntil = now() + Math.min(longestPause, pause)
    },
    /** There is a new password. */
    forgive: ({ id }: { id: number }) => guesses.where('opens', id).forEach(guesses.remove),
  }
}

const isHashed = (password: string, { passwordHash }: { id: number; passwordHash: string }) =>
  isPassword(password, passwordHash)

/** Slows down whoever guesses the password of an account. */
export const loginPasswords = guarded('wrongPasswords', isHashed)
/** Slows down whoever guesses the password of an album. */
export const albumPasswords = guarded('wrongAlbumPasswords', isHashed)

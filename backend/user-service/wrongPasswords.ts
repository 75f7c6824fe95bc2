import { Refusal } from '../reply'
import { now, table } from '../world'
import { isPassword } from './users'

interface Guesses {
  /** Of what the password opens. */
  id: number
  /** Wrong ones in a row. */
  count: number
  /** Until then no password is looked at, not even the right one. */
  pausedUntil: number
}

const forgiven = 5
const firstPause = 15_000
const longestPause = 15 * 60_000

/** Passwords of one kind, which can't be guessed in a hurry as long as wrong ones are counted. */
function guarded(name: string) {
  const guesses = table<Guesses>(name)
  return {
    isRight(password: string, { id, passwordHash }: { id: number; passwordHash: string }) {
      const pause = Math.ceil(((guesses.get(id)?.pausedUntil ?? 0) - now()) / 1000)
      if (pause > 0) throw new Refusal(`密码错误次数过多，请${pause}秒后再试`)
      const isRight = isPassword(password, passwordHash)
      if (isRight) this.forgive({ id })
      return isRight
    },
    countWrong({ id }: { id: number }) {
      const guess = guesses.get(id) ?? guesses.add({ id, count: 0, pausedUntil: 0 })
      guess.count++
      if (guess.count >= forgiven) {
        guess.pausedUntil = now() + Math.min(longestPause, firstPause * 2 ** (guess.count - forgiven))
      }
    },
    forgive({ id }: { id: number }) {
      const guess = guesses.get(id)
      if (guess) guesses.remove(guess)
    },
  }
}

export const loginPasswords = guarded('wrongPasswords')
export const albumPasswords = guarded('wrongAlbumPasswords')

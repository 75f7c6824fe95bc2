import { Refusal } from '../reply'
import { now, table } from '../world'
import { isPassword, type User } from './users'

/** Wrong passwords in a row, by the user's id. */
interface Guesses {
  id: number
  count: number
  /** Until then no password is looked at, not even the right one. */
  pausedUntil: number
}

const guesses = table<Guesses>('wrongPasswords')
const forgiven = 5
const firstPause = 15_000
const longestPause = 15 * 60_000

export function checkPassword(user: User, password: string) {
  const pause = Math.ceil(((guesses.get(user.id)?.pausedUntil ?? 0) - now()) / 1000)
  if (pause > 0) throw new Refusal(`密码错误次数过多，请${pause}秒后再试`)
  if (isPassword(password, user.passwordHash)) return forgiveWrongPasswords(user)
  throw new Refusal('密码错误', 1, () => countGuess(user.id))
}

function countGuess(id: number) {
  const guess = guesses.get(id) ?? guesses.add({ id, count: 0, pausedUntil: 0 })
  guess.count++
  if (guess.count >= forgiven) {
    guess.pausedUntil = now() + Math.min(longestPause, firstPause * 2 ** (guess.count - forgiven))
  }
}

export function forgiveWrongPasswords(user: User) {
  const guess = guesses.get(user.id)
  if (guess) guesses.remove(guess)
}

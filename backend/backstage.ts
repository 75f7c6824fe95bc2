import { setTimeout as wait } from 'node:timers/promises'
import { allOrNothing } from './changes'
import { meetDeadlines } from './deadlines'
import { Refusal } from './reply'
import { dateTime, timeOf } from './time'
import { moveClock, now, table } from './world'

type Fields = Record<string, string>

interface Action {
  title: string
  /** What has to be told, by name. */
  fields: Fields
  /** `isFromHere`: whoever asks sits at this very machine. */
  run(fields: Fields, isFromHere?: boolean): unknown
}

export const actions = new Map<string, Action>()

/**
 * Something that the company's staff, or a tester, does behind the users' backs. It shows up as a form beside
 * the phone frame, and a test reaches it by its name.
 */
export function backstage(name: string, title: string, fields: Fields, run: Action['run']) {
  actions.set(name, {
    title,
    fields,
    run(told, isFromHere = true) {
      meetDeadlines()
      return allOrNothing(() => run(told, isFromHere))
    },
  })
}

backstage('clock', '调整时间', { time: '时间，如 2026-06-01 10:00；不填为现在' }, ({ time }) => {
  moveClock(time ? timeOf(time) : undefined)
  meetDeadlines()
  return dateTime(now())
})

interface Forced {
  id: number
  url: string
  code: number
  message: string
  delay: number
}

const forcedAnswers = table<Forced>('forcedAnswers')

backstage(
  'next',
  '指定下一次应答',
  { url: '接口，如 user-service/user/getUserInfo', code: '状态码，0 为正常', message: '提示', delay: '延迟毫秒' },
  ({ url, code, message, delay }) =>
    void forcedAnswers.add({ url, code: Number(code), message: message || '暂时无法处理', delay: Number(delay) || 0 }),
)

/** Lets the next answer of a call come late, or refuses it, when that was asked for backstage. */
export async function obeyBackstage(url: string) {
  const forced = forcedAnswers.rows.find((other) => other.url === url)
  if (!forced) return
  allOrNothing(() => forcedAnswers.remove(forced))
  const { code, message, delay } = forced
  await wait(delay)
  if (code) throw new Refusal(message, code)
}

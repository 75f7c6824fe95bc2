import { now } from './world'

/** Whether a record has all this in it already. */
export const readsLike = <Row extends object>(row: Row, fields: Partial<Row>) =>
  Object.entries(fields).every(([name, value]) => JSON.stringify(row[name as keyof Row]) === JSON.stringify(value))

/** For so long a text that comes again is taken for the same one. */
const recently = 10 * 60_000
export const isRecent = (time: number) => time > now() - recently

/**
 * Whether one of somebody's latest records already reads like this: where the answer was lost, they send it once more.
 * Later on the same may be said anew.
 */
export const isSentBefore = <Row extends { time: number }>(rows: Row[], fresh: Partial<Row>) =>
  rows.some((row) => isRecent(row.time) && readsLike(row, fresh))

/**
 * Numbers that are added up, each with the `key` that its phone gave it: `const newViews = newOnes()`, then
 * `newViews(album.id, { key, num })` answers how many of them haven't come before. Where the answer was lost, they come
 * again under the same key, and by then may be more or fewer.
 */
export function newOnes() {
  const latest = new Map<number | string, { key: string; num: number }>()
  return (id: number | string, sent: { key: string; num: number }) => {
    const before = latest.get(id)
    latest.set(id, sent)
    return sent.key && sent.key === before?.key ? sent.num - before.num : sent.num
  }
}

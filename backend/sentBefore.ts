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

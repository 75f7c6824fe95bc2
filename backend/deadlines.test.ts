/*
 * Checks how deadlines take effect as the world's clock moves: in order of time, saved as one
 * change, and with a failing one kept apart from the rest. Three kinds of deadline share one table
 * of orders, and `closes` sets `refunds` in motion, so that one effect leads to another. Each test
 * begins at 10:00 with three orders and an empty list of what happened.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getParentProblemList } from '@/api/customer-service'
import { actions } from './backstage'
import { keepChanges, saveLoose } from './changes'
import { deadline, meetDeadlines } from './deadlines'
import { dateTime, timeOf } from './time'
import { caller } from './testCaller'
import { moveClock, now, startWorld, table } from './world'

const minute = 60_000
const orders = table<{ id: number; log: string[] }>('testOrders')
/** When it happened, by the clock that the effects see. */
const happened: string[] = []
/**
 * Takes hours and minutes out of the date text, so an entry reads like `10:10 closes 1`.
 */
const note = (what: string, id: number) => happened.push(`${dateTime(now()).slice(11, 16)} ${what} ${id}`)

const closes = deadline('testCloses', orders, (order) => {
  note('closes', order.id)
  // The five minutes count from the deadline's own time, not from where the clock has jumped to: a
  // close due at 10:10 gives a refund at 10:15.
  refunds.set(order, now() + 5 * minute)
})
const refunds = deadline('testRefunds', orders, ({ id }) => note('refunds', id))
const breaks = deadline('testBreaks', orders, (order) => {
  order.log.push('half done')
  throw new Error('broken')
})

const clock = (time: string) => actions.get('clock')!.run({ time: `2026-06-01 ${time}` })

beforeEach(() => {
  happened.length = 0
  startWorld(() => [1, 2, 3].forEach((id) => orders.add({ id, log: [] })), timeOf('2026-06-01 10:00'))
})

test('deadlines take effect in their order, dated so, and set others in motion', () => {
  const [first, second, third] = orders.rows
  closes.set(first, now() + 10 * minute)
  closes.set(second, now() + 12 * minute)
  closes.set(third, now() + 20 * minute)
  clock('10:09')
  expect(happened).toEqual([])
  clock('10:18')
  // The refunds didn't exist when the clock moved, yet they take their place by time after both
  // closes. The third close, at 10:20, is still ahead.
  expect(happened).toEqual(['10:10 closes 1', '10:12 closes 2', '10:15 refunds 1', '10:17 refunds 2'])
  expect(dateTime(now())).toContain('10:18')
  clock('23:00')
  expect(happened.slice(4)).toEqual(['10:20 closes 3', '10:25 refunds 3'])
})

test('those that fall due together are kept at once', () => {
  for (const order of orders.rows) closes.set(order, now() + minute)
  moveClock(now() + 10 * minute)
  // Settles the changes made so far, so that the spy counts only what meetDeadlines causes.
  saveLoose()
  const save = vi.fn()
  const former = keepChanges(save)
  meetDeadlines()
  keepChanges(former)
  // Three closes at 10:01 and the three refunds that they set for 10:06 are all past at 10:10.
  expect(happened).toHaveLength(6)
  expect(save).toHaveBeenCalledOnce()
})

test('whoever calls next finds it done', async () => {
  refunds.set(orders.rows[0], now() + minute)
  moveClock(now() + 2 * minute)
  // This call has nothing to do with orders, so the refund shows that deadlines are met along with
  // it.
  await caller()(getParentProblemList, undefined)
  expect(happened).toEqual(['10:01 refunds 1'])
})

test('a deadline can be moved and called off, and ends with its record', () => {
  const [first, second, third] = orders.rows
  for (const order of orders.rows) refunds.set(order, now() + minute)
  // Setting it again replaces 10:01 with 10:30; the old time must not fire as well.
  refunds.set(first, now() + 30 * minute)
  refunds.callOff(second)
  orders.remove(third)
  clock('11:00')
  expect(happened).toEqual(['10:30 refunds 1'])
})

test('one that fails leaves nothing behind and holds up no other', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const [first, second] = orders.rows
  breaks.set(first, now() + minute)
  refunds.set(second, now() + 2 * minute)
  clock('11:00')
  expect(happened).toEqual(['10:02 refunds 2'])
  // The effect had pushed an entry before it threw, so an empty log shows that its changes were
  // undone.
  expect(first.log).toEqual([])
  // One report means one attempt: a failed deadline is skipped afterwards, or the loop would keep
  // finding it.
  expect(report).toHaveBeenCalledOnce()
})

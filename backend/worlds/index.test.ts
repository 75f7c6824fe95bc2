/*
 * Checks whole worlds rather than single services. One test takes an area out of a demo world and
 * has it told again, with row counts as the measure; the other lets the clock run for a year and
 * then compares earnings, refunds and points. Both go through the same tables that the services
 * use.
 */
import { expect, test, vi } from 'vitest'
import { activities } from '../activity-service/activities'
import { actions } from '../backstage'
import { circles } from '../circle-service/circles'
import { orderWith, refunds } from '../order-service/orders'
import { ledger } from '../pay-service/ledger'
import { dateTime } from '../time'
import { pointsOf } from '../user-service/points'
import { users } from '../user-service/users'
import { now, table } from '../world'
import { completeWorld, openDemoWorld, openTestWorld } from '.'

const numbers = () => [users, activities, circles].map(({ rows }) => rows.length)

test('a demo world kept from before gets the areas that it lacks, once; a test’s world stays small', () => {
  openDemoWorld()
  const whole = numbers()
  const [noted] = table<{ id: number; areas: string[] }>('worlds').rows
  // completeWorld goes by this list alone, so the area must leave it as well as its rows; the
  // other areas stay listed and aren't told twice.
  noted.areas = noted.areas.filter((area) => area !== 'activities')
  // Iterates over a copy, because remove changes the rows during the loop.
  for (const activity of [...activities.rows]) activities.remove(activity)
  expect(numbers()).not.toEqual(whole)
  for (let start = 0; start < 2; start++) {
    completeWorld()
    expect(numbers()).toEqual(whole)
  }

  openTestWorld('home')
  const small = numbers()
  // Returns at once, as the world's name is 'home' and not 'demo'.
  completeWorld()
  expect(numbers()).toEqual(small)
})

test('a year passes: no deadline fails, and nobody earns more than was paid', () => {
  const failures = vi.spyOn(console, 'error')
  openDemoWorld()
  const start = now()
  // Every step is reckoned from the same start, so the last one lands 364 days after it, however
  // the clock moves now().
  for (let week = 1; week <= 52; week++) actions.get('clock')!.run({ time: dateTime(start + week * 7 * 86_400_000) })
  expect(failures).not.toHaveBeenCalled()

  const sum = (rows: { amount: number }[]) => rows.reduce((total, { amount }) => total + amount, 0)
  const earning = ledger.rows.filter(({ orderNum, state }) => orderNum && state !== 'void')
  for (const orderNum of new Set(earning.map((entry) => entry.orderNum))) {
    // Refunds and earnings come out of the same payment: of an order of 10000 with 2000 refunded,
    // at most 8000 may be earned.
    const gone = sum(refunds.where('orderNum', orderNum)) + sum(earning.filter((entry) => entry.orderNum === orderNum))
    expect(gone, orderNum).toBeLessThanOrEqual(orderWith(orderNum).order.price)
  }
  for (const { id } of users.rows) expect(pointsOf(id), `points of ${id}`).toBeGreaterThanOrEqual(0)
})

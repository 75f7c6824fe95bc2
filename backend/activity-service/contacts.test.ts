/*
 * Checks the search by phone number and the ranking of frequent contact persons through the same
 * calls that the app makes, in a world opened afresh before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { getActivityOftenUserList, phoneSearchUser } from '@/api/activity-service'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'
import { activities } from './activities'

beforeEach(() => openTestWorld('home'))

test.each([
  { who: 'a friend', phone: '13800000002', code: 0 },
  { who: 'a number that nobody has', phone: '13899999999', code: 2222 },
  { who: 'somebody who is listed', phone: '13800000003', code: 1 },
  { who: 'half a number', phone: '1380000', code: 1 },
])('searching $who answers $code', async ({ phone, code }) => {
  expect((await caller('13800000001')(phoneSearchUser, { phone, contactsUserId: '1003,1001' })).code).toBe(code)
})

test('frequent contact persons are those of one’s own activities, whoever is it most often first', async () => {
  const [own, others] = activities.rows
  const { id: _, ...second } = own
  own.contacts = [1001, 1003, 1002]
  activities.add({ ...second, contacts: [1001, 1002] })
  others.contacts = [1002, 1003]
  // 1002 stands in two own lists and 1003 in one, so the count wins although 1003 comes first in
  // the earlier list; the caller, 1001, drops out.
  const { data } = await caller('13800000001')(getActivityOftenUserList, { toPage: 1 })
  expect(data.map(({ userId }) => userId)).toEqual([1002, 1003])
})

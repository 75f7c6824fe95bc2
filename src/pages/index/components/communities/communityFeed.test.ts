/*
 * Checks where slotEveryTen puts its slots, by their places in the finished list, in which the
 * slots themselves count.
 */
import { expect, test } from 'vitest'
import type { CircleFeedItem } from '@/api/records/circle'
import { slotEveryTen } from './communityFeed'

/**
 * Without advertAt no place matches, so all rows are plain ones.
 */
const rows = (count: number, advertAt?: number) =>
  Array.from({ length: count }, (_, place) => ({ dataType: place === advertAt ? 1 : 0 }) as CircleFeedItem)
const slots = (list: { dataType: number }[]) => list.flatMap(({ dataType }, place) => (dataType === 2 ? place : []))

test('the tenth row after the last advert or slot is a slot, and none ends the list', () => {
  expect(slots(slotEveryTen(rows(25), 0, 0))).toEqual([9, 19])
  // The advert at 4 starts the count anew: 4 + 10 = 14, then 24.
  expect(slots(slotEveryTen(rows(30, 4), 0, 0))).toEqual([14, 24])
  expect(slots(slotEveryTen(rows(9), 0, 0))).toEqual([])
  // Seven rows have passed before this page, so two more make nine and the slot comes at place 2.
  expect(slots(slotEveryTen(rows(5), 27, 7))).toEqual([2])
  // None stands shortly before the page's own advert.
  expect(slots(slotEveryTen(rows(21, 4), 22, 7))).toEqual([14])
})

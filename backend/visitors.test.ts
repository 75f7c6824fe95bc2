/*
 * Checks that calls behind shared cards answer somebody who has no login, so that none of them
 * starts to demand one unnoticed.
 */
import { expect, test } from 'vitest'
import { getOthersActivityList } from '@/api/activity-service'
import { getOthersAlbumList } from '@/api/album-service'
import { getShopGoodsList } from '@/api/goods-service'
import { addForwardNum } from '@/api/user-service'
import { caller } from './testCaller'
import { openTestWorld } from './worlds'

const visitor = caller()

test.each([
  ['goods', () => visitor(getShopGoodsList, { shopId: 2001, type: 0, toPage: 1 })],
  ['albums', () => visitor(getOthersAlbumList, { beSeeUserId: 1001, toPage: 1 })],
  ['activities', () => visitor(getOthersActivityList, { othersUserId: 1001, toPage: 1 })],
  ['forwards', () => visitor(addForwardNum, { beObjUserId: 1001 })],
])('whoever opens a shared card without a login gets its %s', async (_, ask) => {
  // The table above holds functions, not answers: it is built before this world is open.
  openTestWorld('home')
  expect(await ask()).toMatchObject({ code: 0 })
})

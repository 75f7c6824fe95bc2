/*
 * Checks the configuration's status for types 0 and 1 before, during and after a review.
 */
import { expect, test } from 'vitest'
import { getAppConfig } from '@/api/common-service'
import { actions } from '../backstage'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'

test('only a review on iOS hides prices, and Android can always close accounts', async () => {
  openTestWorld()
  const statuses = async () =>
    Promise.all(
      ([0, 1] as const).map(async (type) => (await caller()(getAppConfig, { type, version: '' })).data.status),
    )
  // Type 0 comes first in each pair, then type 1, as Promise.all keeps the order of its input.
  expect(await statuses()).toEqual([0, 1])
  actions.get('review')!.run({ status: '1' })
  expect(await statuses()).toEqual([1, 1])
  actions.get('review')!.run({ status: '0' })
  expect(await statuses()).toEqual([0, 1])
})

/*
 * Feeds `getPlans` differently shaped price answers and expects the same single plan from each.
 */
import { expect, test } from 'vitest'
import { sendThrough } from '@/api/service'
import { getPlans } from './levels'

// A row without a key counts as `RENEW_VIP` plus its level, so 2 and '2' match alike.
// `VIP1_UPGRADE_VIP2` matches no level, which leaves 980, not 615.
test.each([
  ['levels as numbers', true, [{ level: 2, amount: 980 }]],
  ['levels as text', true, [{ level: '2', amount: 980 }]],
  [
    'the prices of members, who can upgrade as well',
    false,
    [
      { key: 'VIP1_UPGRADE_VIP2', amount: 615 },
      { key: 'RENEW_VIP2', amount: 980 },
    ],
  ],
])('%s: each plan has its level and price', async (_, isFirst, data) => {
  sendThrough(async () => ({ code: 0, message: '', data }))
  expect((await getPlans(isFirst)).data).toEqual([{ level: 2, title: '铂金会员', amount: 980 }])
})

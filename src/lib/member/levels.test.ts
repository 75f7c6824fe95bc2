import { expect, test } from 'vitest'
import { sendThrough } from '@/api/service'
import { getPurchasePlans, getRenewalPlans } from './levels'

test.each([
  ['levels as numbers', getPurchasePlans, [{ level: 2, amount: 980 }]],
  ['levels as text', getPurchasePlans, [{ level: '2', amount: 980 }]],
  [
    'the prices of members, who can upgrade as well',
    getRenewalPlans,
    [
      { key: 'VIP1_UPGRADE_VIP2', amount: 615 },
      { key: 'RENEW_VIP2', amount: 980 },
    ],
  ],
])('%s: each plan has its level and price', async (_, getPlans, data) => {
  sendThrough(async () => ({ code: 0, message: '', data }))
  expect((await getPlans()).data).toEqual([{ level: 2, title: '铂金会员', amount: 980 }])
})

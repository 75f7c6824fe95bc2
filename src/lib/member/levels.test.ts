import { expect, test } from 'vitest'
import { plansIn } from './levels'

test.each([
  ['levels as numbers', [{ level: 2, amount: 980 }]],
  ['levels as text', [{ level: '2', amount: 980 }]],
  [
    'the prices of members, who can upgrade as well',
    [
      { key: 'VIP1_UPGRADE_VIP2', amount: 615 },
      { key: 'RENEW_VIP2', amount: 980 },
    ],
  ],
] as [string, Parameters<typeof plansIn>[0]][])('%s: each plan has its level and price', (_, prices) => {
  expect(plansIn(prices)).toEqual([{ level: 2, title: '铂金会员', amount: 980 }])
})

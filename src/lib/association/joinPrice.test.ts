/*
 * Checks which message `priceMistake` gives for a price and reward, or that it gives none.
 */
import { expect, test } from 'vitest'
import { priceMistake } from './joinPrice'

// For 3.01, 3010 exceeds 3000; 0.29 truncates to 28 cents, equalling the reward.
test.each([
  ['10', '3', undefined],
  ['18', '5.4', undefined],
  ['10', '', undefined],
  ['10', '3.01', '邀请进群奖励不能高于入群支付金额的30%'],
  ['10', '10', '邀请进群的奖励必须少于入群支付金额'],
  ['0.29', '0.28', '邀请进群的奖励必须少于入群支付金额'],
  ['10', '-1', '佣金不能小于 0'],
  ['', '', '金额不能小于 0'],
  ['1.2.3', '', '请输入入群金额'],
])('a price of %s with a reward of %s: %s', (price, reward, mistake) => {
  expect(priceMistake(price, reward)).toBe(mistake)
})

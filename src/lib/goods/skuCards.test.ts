/*
 * Checks when `faultIn` lets a variant have a stock of 0.
 */
import { expect, test } from 'vitest'
import { faultIn, newCards } from './skuCards'

const property = { name: '颜色', sort: 0 as const, skuPropertyValues: [{ propertyValue: '青', sort: 0 as const }] }
/**
 * The prices are filled in, and 10 isn't above 20, so the stock alone decides.
 */
const card = { ...newCards([property])[0], originalPrice: 20, preferentialPrice: 10 }

// Only a `stockBefore` of exactly 0 excuses the empty stock; `undefined` doesn't.
test.each([
  { what: 'found sold out', stock: 0, stockBefore: 0, fault: undefined },
  { what: 'emptied in the editor', stock: 0, stockBefore: 3, fault: '第1个卡片的信息填写不完整' },
  { what: 'new and without a stock', stock: 0, stockBefore: undefined, fault: '第1个卡片的信息填写不完整' },
])('a variant that is $what: $fault', ({ stock, stockBefore, fault }) => {
  expect(faultIn([{ ...card, stock, stockBefore }])?.message).toBe(fault)
})

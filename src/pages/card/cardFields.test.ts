/*
 * Runs single texts through the checks in cardFields, found by field name, so that each row pins
 * what one card field accepts or refuses.
 */
import { expect, test } from 'vitest'
import { cardFields } from './cardFields'

/**
 * A field name that cardFields lacks makes the test throw here rather than fail its expectation.
 */
const isValid = (field: string, text: string) => cardFields.find((other) => other.field === field)!.isValid(text)

test.each([
  ['email', ' Lin.Xiao-lan@Tea.Example.CN ', true],
  ['email', 'lin@tea', false],
  ['email', `${'a'.repeat(40)}!`, false],
  ['personalUrl', '   ', true],
  ['otherConnection', '010-12345678', true],
  ['otherConnection', '400-1234567', true],
  ['otherConnection', '19912345678', true],
  ['otherConnection', '12912345678', false],
  ['otherConnection', '010 12345678', false],
  ['otherConnection', '+8613912345678', false],
])('%s: "%s"', (field, text, isFine) => expect(isValid(field, text)).toBe(isFine))

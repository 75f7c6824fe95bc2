/*
 * Checks where a signature is cut: 12 characters fit 13 places, while 13 become 12 and dots.
 */
import { expect, test } from 'vitest'
import { shortened } from './posterTemplates'

test.each([
  ['一二三四五六七八九十一二', 13, '一二三四五六七八九十一二'],
  ['一二三四五六七八九十一二三', 13, '一二三四五六七八九十一二...'],
  ['喝茶😀了', 4, '喝茶...'],
  ['', 13, '...'],
])('"%s" in %i places', (signature, length, shown) => expect(shortened(signature, length)).toBe(shown))

/*
 * Checks how `wordsOf` cuts a text at its emoji.
 */
import { expect, test } from 'vitest'
import { wordsOf } from './words'

test('a text falls into words and emoji, also one without a picture', () => {
  expect(wordsOf(':[12]早:[3]').map(({ type, msg }) => `${type} ${msg}`)).toEqual([
    'img 12.gif',
    'text 早',
    'img 3.gif',
  ])
  // `:[]` passes as an emoji because zero digits suffice; `:[x]` stays text.
  expect(wordsOf('a:[]b:[x]')).toEqual([
    { type: 'text', msg: 'a' },
    { type: 'img', msg: '.gif' },
    { type: 'text', msg: 'b:[x]' },
  ])
})

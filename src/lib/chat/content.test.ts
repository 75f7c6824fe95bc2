/*
 * Checks that chat content survives its encoding and that malformed messages read as undefined.
 */
import { expect, test } from 'vitest'
import { backendCopy, readContent, serviceText, textContent } from './content'

test('a text travels in its two written forms, and comes back whole', () => {
  const content = textContent('ab')
  expect(serviceText(content)).toBe(
    '{"type":0,"txt":"%5B%7B%22type%22:%22text%22,%22msg%22:%22ab%22%7D%5D","isPlaying":false}',
  )
  // The text inside was encoded already, so its percent signs are encoded again: `%5B` becomes
  // `%255B`.
  expect(backendCopy(content)).toBe(
    '%7B%22type%22:0,%22txt%22:%22%255B%257B%2522type%2522:%2522text%2522,%2522msg%2522:%2522ab%2522%257D%255D%22%7D',
  )
  expect(readContent(serviceText(textContent('100%:[3]')))?.segments).toEqual([
    { type: 'text', msg: '100%' },
    { type: 'img', msg: '3.gif' },
  ])
})

// Each fails at another step: the outer JSON, the type of `txt`, its decoding, or the check of the
// segments.
test.each([
  'hello',
  '7',
  '{"type":0,"txt":"%"}',
  '{"type":1,"txt":["a.png"]}',
  '{"type":0,"txt":"[null]"}',
  '{"type":0,"txt":"[{\\"type\\":\\"goods\\",\\"msg\\":null}]"}',
])('the odd message %s is told from an empty one', (text) => {
  expect(readContent(text)).toBeUndefined()
})

/*
 * Checks the reckoning behind a poster without a canvas: line breaks, shrinking text, cropping and
 * the scale. Widths come from a simple `measure`, so the expected lines can be counted by hand.
 * The tests of `brokenLines` use these units directly, while those of `fitted` multiply them by
 * the text's size.
 */
import { expect, test } from 'vitest'
import { brokenLines, fitted, pixelsPerRpx, placed } from './poster'

/** Chinese characters are twice as wide as Latin ones. */
const measure = (text: string) =>
  [...text].reduce((width, sign) => width + (sign > '\u2e80' || sign === '“' ? 2 : 1), 0)

// A line holds 10 units, or five Chinese characters. With "…" only four fit: 4 * 2 + 1 = 9, where
// five would make 11.
test.each([
  ['Chinese breaks anywhere', '把群友变成伙伴', Infinity, ['把群友变成', '伙伴']],
  ['a closing mark stays with what it closes', '把群友变成，伙伴', Infinity, ['把群友变', '成，伙伴']],
  ['an opening mark goes with what it opens', '把群友变“成伙伴”', Infinity, ['把群友变', '“成伙伴”']],
  ['words hold together', 'tea from Lanshan', Infinity, ['tea from', 'Lanshan']],
  ['a word longer than a line breaks', 'lan@teahouse.cn', Infinity, ['lan@teahou', 'se.cn']],
  ['line breaks count, empty lines too', '邀\n\n函', Infinity, ['邀', '', '函']],
  ['a text that just fits is whole', '把群友变成伙伴', 2, ['把群友变成', '伙伴']],
  ['what is too long ends in dots within the width', '把群友变成伙伴', 1, ['把群友变…']],
  ['lines left over count as too long', '邀\n请', 1, ['邀…']],
  ['a family stays together', '把群友变👨‍👩‍👧成', 1, ['把群友变…']],
])('%s', (_, text, most, lines) => {
  expect(brokenLines(text, 10, measure, most)).toEqual(lines)
})

// Nothing fits here, so the first character is taken regardless; otherwise the rest would never
// get shorter and the loop never end.
test('even a character wider than the line is drawn, and the text ends', () => {
  expect(brokenLines('社群', 1, measure)).toEqual(['社', '群'])
})

// The address has 15 units: at size 14 it is 210 wide, at 13 it is 195 and fits into 200. At 16
// only 12 units fit, eleven letters and the dots.
test.each([
  ['one that fits keeps its size', '茶山', {}, 20, ['茶山']],
  ['a long one gets smaller', 'lan@teahouse.cn', {}, 13, ['lan@teahouse.cn']],
  ['one that would get too small is cut', 'lan@teahouse.cn', { smallest: 16 }, 16, ['lan@teahous…']],
  ['two lines hold more', '把群友变成伙伴', { lines: 2 }, 20, ['把群友变成', '伙伴']],
  [
    'a box holds more lines of smaller ones',
    '把群友变成伙伴把群友',
    { height: 40, lineHeight: 20, lines: undefined },
    20,
    ['把群友变成', '伙伴把群友'],
  ],
])('of texts that may get smaller, %s', (_, text, more, size, lines) => {
  // `more` comes last, so an undefined `lines` replaces the 1 and the box's height decides: 40 /
  // 20 = 2 lines.
  const layer = { text, left: 0, top: 0, width: 200, size: 20, smallest: 10, lines: 1, ...more }
  expect(fitted(layer, (line, size) => measure(line) * size)).toMatchObject({ size, lines })
})

// Filling takes the larger scale, 0.5, and so the middle 200 of 400; whole takes 0.25, leaving 50
// of height to centre: 20 + 25 = 45.
test('a picture fills its box with its middle, or stands in it whole', () => {
  const box = { left: 10, top: 20, width: 100, height: 100 }
  expect(placed({ width: 400, height: 200 }, box)).toEqual({
    from: { left: 100, top: 0, width: 200, height: 200 },
    to: box,
  })
  expect(placed({ width: 400, height: 200 }, box, true)).toEqual({
    from: { left: 0, top: 0, width: 400, height: 200 },
    to: { left: 10, top: 45, width: 100, height: 50 },
  })
})

test('a poster has the pixels of the screen, unless no canvas could hold them', () => {
  expect(pixelsPerRpx({ width: 750, height: 1334, layers: [] }, 1125)).toBe(1.5)
  const tall = { width: 640, height: 40_000, layers: [] }
  // The longest side decides here: 8192 / 40,000 = 0.2048, below the 1.5 that the screen wants.
  expect(pixelsPerRpx(tall, 1125) * tall.height).toBeLessThanOrEqual(8192)
})

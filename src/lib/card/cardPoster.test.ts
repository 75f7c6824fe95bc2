/*
 * Checks the layout of the small card picture by exact positions, sizes and inks. A test builds a
 * poster from just the fields it needs, parts its layers into texts and pictures and picks them by
 * index. A layer that is added or moved in the layout therefore shifts what these tests look at.
 */
import { expect, test, vi } from 'vitest'
import { cardPoster, type SharedCard } from './cardPoster'

vi.stubGlobal('location', { origin: 'http://localhost' })

/**
 * Filtering keeps the layout's order: name, job, company, phone, e-mail, signature, then the
 * counters.
 */
const textsOf = (card: SharedCard) => cardPoster(card).layers.filter((layer) => 'text' in layer)
const picturesOf = (card: SharedCard) => cardPoster(card).layers.filter((layer) => 'picture' in layer)

// Eight characters still get the large size, so the badge is at 66 + 13 × 8 = 170; ten get the
// small one, 62.5 + 10 × 10 = 162.5.
test.each([
  ['欧阳晓岚', 12.5, 118, 13.5],
  ['岚山茶业有限责任', 12.5, 170, 13.5],
  ['岚山茶业有限责任公司', 9.5, 162.5, 11.5],
])('the badge follows the name %s', (name, size, left, top) => {
  expect(textsOf({ name })[0]).toMatchObject({ text: name, size, left: 62.5, top: 11.5 })
  const badge = picturesOf({ name, vipLevel: 3 }).at(-1)
  expect(badge).toMatchObject({ left, top, picture: expect.stringContaining('vipSet/viplogo3.png') })
})

test('what is missing is told, counted as none or left out', () => {
  const texts = textsOf({}).map(({ text }) => text)
  expect(texts).toEqual(['', '', '', '未填写', '未填写', '', '点赞0', '收藏0', '分享0'])
  // Level 0 adds no badge, which leaves the shares' icon as the last picture.
  expect(picturesOf({ vipLevel: 0 }).at(-1)).toMatchObject({ left: 120 })
})

// With 9999 the first counter ends at 10 + 20 + 5 × 6 = 60, where the next one starts anyway;
// 123456 moves it to 70, and its text stands 12 further right.
test.each([
  [9999, 72],
  [123456, 82],
])('%i likes leave the next counter legible', (praiseNum, left) => {
  expect(textsOf({ praiseNum }).at(-2)).toMatchObject({ text: '收藏0', left })
})

test('the form with white above and below has likes beside the thumb, collections beside the star', () => {
  const { layers } = cardPoster({ name: '欧阳晓岚', praiseNum: 38, collectNum: 12, vipLevel: 1 }, true)
  // These tops include the shift of 29: 15 becomes 44, and 30.5 becomes 59.5.
  const at = (top: number) => layers.filter((layer) => layer.top === top && layer.left > 200)
  expect(at(44)).toMatchObject([{ picture: expect.stringContaining('dz') }, { text: '38', left: 215.5 }])
  expect(at(59.5)).toMatchObject([{ picture: expect.stringContaining('sc') }, { text: '12' }])
  expect([layers[0].top, layers.at(-1)!.top]).toEqual([29, 42.5])
})

test('a signature of 40 characters is whole, a longer one cut', () => {
  const drawn = (length: number) => textsOf({ personalSignature: '茶'.repeat(length) })[5].text
  expect(drawn(40)).toBe('茶'.repeat(40))
  expect(drawn(41)).toBe('茶'.repeat(39) + '...')
})

test.each([
  [20, '#333333', '#ffffff', 'p-w.png'],
  [22, '#ffffff', '#333333', 'p-b.png'],
])('background %i has its own inks above and below', (cardBackgroundId, upper, lower, icon) => {
  const texts = textsOf({ cardBackgroundId })
  expect([texts[0].color, texts[3].color]).toEqual([upper, lower])
  expect(picturesOf({ cardBackgroundId })[2].picture).toContain(icon)
})

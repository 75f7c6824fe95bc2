/*
 * Checks under which letter cities are grouped, above all those whose characters have several
 * readings.
 */
import { expect, test } from 'vitest'
import { cityGroups } from './cities'

const letterOf = (city: string) => cityGroups.find(({ list }) => list.some(({ name }) => name === city))?.initial

test('each city stands under the letter that people look for', () => {
  // The last name does not end in "市", so it is no city here and has no letter.
  const expected = {
    重庆: 'C',
    长沙: 'C',
    厦门: 'X',
    乐清: 'Y',
    乐山: 'L',
    柳州: 'L',
    马鞍山: 'M',
    泊头: 'B',
    大理: 'D',
    大理白族自治州: undefined,
  }
  expect(Object.fromEntries(Object.keys(expected).map((city) => [city, letterOf(city)]))).toEqual(expected)
  const hangzhou = cityGroups.flatMap(({ list }) => list).find(({ name }) => name === '杭州')
  expect(hangzhou).toEqual({ name: '杭州', code: '330100', province: '浙江省' })
})

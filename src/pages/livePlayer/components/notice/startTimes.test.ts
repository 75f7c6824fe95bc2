import { expect, test } from 'vitest'
import { firstStart, momentOf, startColumns, wheelsAt } from './startTimes'

const at = (text: string) => new Date(`2026/${text} GMT+0800`)

test.each([
  ['1/31 10:30', '1/31 10:45'],
  ['1/31 10:44:59', '1/31 10:59'],
  ['1/31 10:45', '1/31 11:00'],
  ['1/31 10:59', '1/31 11:00'],
  ['1/31 23:44', '1/31 23:59'],
  ['1/31 23:45', '2/1 0:00'],
  ['1/31 23:50', '2/1 0:05'],
])('at %s, the first start is %s', (now, first) => {
  expect(firstStart(at(now).getTime())).toEqual(at(first))
})

test('only the first day lacks hours, and only its first hour minutes', () => {
  const first = at('1/31 20:45')
  const labels = (moment: string) => startColumns(at(moment), first).map((column) => column.map(({ label }) => label))
  const [days, hours, minutes] = labels('1/31 20:50')
  expect([days.length, ...days.slice(0, 2)]).toEqual([30, '1月31日', '2月1日'])
  expect([hours[0], hours.at(-1), minutes[0], minutes.at(-1)]).toEqual(['20时', '23时', '45分', '59分'])
  expect(labels('1/31 21:00')[2]).toHaveLength(60)
  expect(labels('2/1 9:05').map(({ length }) => length)).toEqual([30, 24, 60])
})

test('wheels that are turned back into the past show the first start', () => {
  const first = at('1/31 20:45')
  expect(momentOf(['2026-01-31', 20, 5], first)).toBe(first)
  expect(momentOf(wheelsAt(at('2/1 9:05')), first)).toEqual(at('2/1 9:05'))
})

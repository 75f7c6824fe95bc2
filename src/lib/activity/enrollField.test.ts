import { expect, test } from 'vitest'
import type { EnrollField } from '@/api/records/activity'
import { missingIn, withAnswers } from './enrollField'

const field = (title: string, type: EnrollField['type'], more: Partial<EnrollField> = {}): EnrollField => ({
  title,
  type,
  required: false,
  disabled: false,
  checkArr: [],
  photoNum: 0,
  value: '',
  radioValue: '',
  checkValue: [],
  url: [],
  ...more,
})

const wrongPhone = '请选择手机选项,正确的手机号码格式'
test.each([
  ['an optional text question about the phone takes numbers only', field('手机', '1'), wrongPhone],
  ['one with options takes an option', field('手机', '3', { radioValue: '安卓' }), undefined],
])('%s', (_, asked, missing) => expect(missingIn(asked)).toBe(missing))

test('questions that are loaded again keep their answers, also two with the same words', () => {
  const asked = [field('孩子姓名', '1'), field('口味', '1'), field('孩子姓名', '1')]
  const given = [field('孩子姓名', '1', { value: '小满' }), field('孩子姓名', '1', { value: '小雪' })]
  expect(withAnswers(asked, given).map(({ value }) => value)).toEqual(['小满', '', '小雪'])
})

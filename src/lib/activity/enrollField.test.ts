import { expect, test } from 'vitest'
import { missingIn, newField, withAnswers } from './enrollField'

const wrongPhone = '请选择手机选项,正确的手机号码格式'
test.each([
  ['an optional text question about the phone takes numbers only', newField('手机', '1'), wrongPhone],
  ['one with options takes an option', newField('手机', '3', { radioValue: '安卓' }), undefined],
])('%s', (_, asked, missing) => expect(missingIn(asked)).toBe(missing))

test('questions that are loaded again keep their answers, also two with the same words', () => {
  const asked = [newField('孩子姓名', '1'), newField('口味', '1'), newField('孩子姓名', '1')]
  const given = [newField('孩子姓名', '1', { value: '小满' }), newField('孩子姓名', '1', { value: '小雪' })]
  expect(withAnswers(asked, given).map(({ value }) => value)).toEqual(['小满', '', '小雪'])
})

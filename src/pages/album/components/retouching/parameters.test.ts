import { expect, test } from 'vitest'
import { noChanges, sentValues } from './parameters'

test('the backend gets all that retouching can change, also what was left alone', () => {
  const values = noChanges()
  const changed = { ...values, face_beauty_alpha: [0, 0, 30, 0, 0], exposure: -20 }
  const sent = Object.values(sentValues(changed))
  expect(sent.filter((value) => value === 0)).toHaveLength(49)
  expect(sent.filter((value) => value === '0,0,0,0,0')).toHaveLength(22)
  expect(sent).toEqual(expect.arrayContaining([-20, '0,0,30,0,0']))
})

import { expect, test } from 'vitest'
import { facesFrom, nextStart } from './rollingFaces'

test.each([
  { all: 10, count: 3, shown: ['456', '789', '012', '456'] },
  { all: 3, count: 1, shown: ['1', '2', '0', '1'] },
  { all: 2, count: 5, shown: ['01001', '01001'] },
])('$count of $all faces roll as $shown', ({ all, count, shown }) => {
  const faces = Array.from({ length: all }, (_, place) => place)
  let start = 0
  const seen = shown.map(() => {
    start = nextStart(start, count, all)
    return facesFrom(faces, start, count).join('')
  })
  expect(seen).toEqual(shown)
})

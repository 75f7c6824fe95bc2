import { beforeEach, expect, test } from 'vitest'
import { marks } from './marks'
import { moveClock, now, startWorld } from './world'

const likes = marks('likes')
const [ann, bob] = [{ id: 1 }, { id: 2 }]
const [tea, cup] = [{ id: 7 }, { id: 8 }]

beforeEach(() => startWorld(() => {}))

test('a mark counts once for each person, until it is taken back', () => {
  likes.addStrangers(tea, 20)
  likes.edit(tea, ann, { type: 0 })
  likes.edit(tea, ann, { type: 0 })
  likes.edit(tea, bob, { type: 0 })
  likes.edit(tea, bob, { type: 1 })
  expect([likes.count(tea), likes.has(tea, ann), likes.has(tea, bob), likes.has(tea)]).toEqual([21, 1, 0, 0])
})

test('what somebody has marked is listed from the latest', () => {
  likes.add(tea, ann)
  moveClock(now() + 1000)
  likes.add(cup, ann)
  likes.add(tea, ann)
  expect(likes.of(ann)).toEqual([cup.id, tea.id])
})

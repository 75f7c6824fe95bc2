/*
 * Checks the marks that people set on things: repeats and take-backs must leave the right count,
 * and both listings must run from the latest. A new world is started before each test.
 */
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
  // Bob's mark goes again, so 20 strangers and Ann make 21.
  likes.edit(tea, bob, { type: 1 })
  expect([likes.count(tea), likes.has(tea, ann), likes.has(tea, bob), likes.has(tea)]).toEqual([21, 1, 0, 0])
})

test('what somebody has marked is listed from the latest, and so is who has marked something', () => {
  likes.add(tea, ann)
  const time = now()
  moveClock(time + 1000)
  likes.add(cup, ann)
  // A repeated mark keeps its first time, so cup stays the later one.
  likes.add(tea, ann)
  likes.add(tea, bob)
  expect(likes.of(ann)).toEqual([cup.id, tea.id])
  expect(likes.who(tea).map(({ userId }) => userId)).toEqual([bob.id, ann.id])
  expect(likes.who(tea)[1].time - time).toBeLessThan(500)
  expect(likes.who({ id: 9 })).toEqual([])
})

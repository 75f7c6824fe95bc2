/*
 * Draws repeatedly in a community of five, the owner and four newcomers, and follows how stored
 * wins shrink the pot until the clock has moved on a day.
 */
import { expect, test } from 'vitest'
import { circleLuckDraw, createCardCircle, getCircleMessageList } from '@/api/circle-service'
import { caller } from '../testCaller'
import { newUser } from '../user-service/users'
import { day, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { circles, enter } from './circles'

test('a draw has as many winners as asked for, who wait a day for the next one, and one message tells them', async () => {
  openTestWorld()
  const owner = caller('13800000001')
  await owner(createCardCircle, { title: '茶山行', circleIntroduce: '一起去茶山', joinType: 1 })
  const circle = circles.rows.at(-1)!
  for (let place = 0; place < 4; place++) enter(circle, newUser({ phone: `1390000000${place}`, name: `${place}` }))
  const draw = (winNumber: number | string, type: 0 | 1 = 0, ask = owner) =>
    ask(circleLuckDraw, { circleId: circle.id, ranking: '一', winNumber, type })

  // Below the range, not whole, more than the five members, above the limit of 30.
  for (const wrong of [0, '1.5', 6, 31]) expect((await draw(wrong)).code).toBe(1)
  expect((await draw(1, 0, caller('13900000000'))).code).toBe(1)
  const names = async () => (await draw(2)).data.map(({ userName }) => userName)
  expect(new Set([...(await names()), ...(await names())]).size).toBe(4)
  expect((await draw(2)).message).toBe('24小时内未中奖的群员只剩1人')
  expect((await draw('5', 1)).data).toHaveLength(5)

  const { data } = await owner(getCircleMessageList, { circleId: circle.id, toPage: 1 })
  // Three draws succeeded, of 2, 2 and 5 winners; the refused ones left no message.
  expect(data.filter(({ type }) => type === 8)).toHaveLength(3)
  expect(data[0].content).toContain('一等奖')
  // Eleven digits in a row would be an unmasked phone number.
  expect(data[0].content).not.toMatch(/\d{11}/)
  // The draw of type 1 has stored wins for all five, so the pot stays empty until these are older
  // than a day.
  moveClock(now() + day + 1)
  expect((await draw(5)).code).toBe(0)
})

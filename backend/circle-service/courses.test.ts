/*
 * Follows courses from publication through sale, tips, comments and deletion to review. The tests
 * build on each other and need their order: the first leaves a charged and a free course in
 * community 3001, and later ones reach them as `courses.rows[0]` and the row after it. Whatever a
 * test adds or removes in between, it has to put right again for the next.
 */
import { expect, test } from 'vitest'
import {
  addCourse,
  addCourseComment,
  delCourse,
  editCourse,
  getCircleCourseList,
  getCourseCommentList,
  getCourseInfo,
  getCourseRewardFaceUserList,
  getMyPurchaseCourseList,
  setExtensionCourse,
} from '@/api/circle-service'
import {
  callWxXcxOrAlipayOrderPay,
  getOrderToken,
  saveCircleCourseOrder,
  saveCircleCourseRewardOrder,
} from '@/api/order-service'
import { actions } from '../backstage'
import { holdNext } from '../reviews'
import { caller } from '../testCaller'
import { users } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { circles } from './circles'
import { courses } from './courses'

openTestWorld('communities')
const owner = caller('13800000001')
const member = caller('13800000002')
const outsider = caller('13800000003')
const payChannels = 'xcx' as const

/**
 * An empty cover makes the server choose one. `borderBlue` isn't among the fields the server
 * checks for a video, and the request has to succeed all the same.
 */
const video = (number: number) => ({
  title: `第${number}课`,
  cover: '',
  video: `bucket://${number}.mp4`,
  time: '00:01:00',
  videoFileId: `id${number}`,
  borderBlue: true,
})
/**
 * Five videos, because the fifth is the first that is locked. The price is text in yuan and the
 * videos are JSON text, as the request expects them.
 */
const draft = {
  circleId: 3001,
  title: '炒茶',
  describe: '六节课',
  cover: 'bucket://cover.jpg',
  chargeType: 1 as const,
  chargeMoney: '9.9',
  courseNodes: JSON.stringify([1, 2, 3, 4, 5].map(video)),
}

test('owners who are members publish courses; prices are above 0', async () => {
  // Set on the stored user, so the same owner is tried without and then with a membership.
  users.existing(1001).vipLevel = 0
  expect((await owner(addCourse, draft)).code).toBe(1)
  users.existing(1001).vipLevel = 1
  // Zero, a negative amount, a third decimal and a missing price are each refused for a charged
  // course.
  for (const chargeMoney of ['0', '-5', '1.234', undefined]) {
    expect((await owner(addCourse, { ...draft, chargeMoney })).code).toBe(1)
  }
  expect((await member(addCourse, draft)).code).toBe(1)
  // The first answer was lost.
  for (let times = 0; times < 2; times++) expect((await owner(addCourse, draft)).code).toBe(0)
  // Differs from the draft in its charge type, so it is a second course and not a repeat; being
  // free, it needs no price.
  expect((await owner(addCourse, { ...draft, chargeType: 0, chargeMoney: undefined })).code).toBe(0)
  // Three accepted requests made two courses, since the repeated one added nothing.
  expect((await member(getCircleCourseList, { circleId: 3001, toPage: 1 })).data).toHaveLength(2)
})

test('the fifth video has no address until the course is bought, by its owner excepted', async () => {
  const courseId = courses.rows[0].id
  const urls = async (who: typeof owner) => {
    const { courseNodes, isWatch } = (await who(getCourseInfo, { courseId })).data
    // Index 3 is the fourth video, open to everybody, and index 4 the fifth, which needs the
    // purchase.
    return [courseNodes[3].url, courseNodes[4].url, isWatch]
  }
  const whole = [expect.stringMatching('4.mp4'), expect.stringMatching('5.mp4'), 1]
  expect(await urls(owner)).toEqual(whole)
  expect(await urls(outsider)).toEqual([whole[0], '', 0])

  const { orderToken, courseNodes } = (await outsider(getCourseInfo, { courseId })).data
  // The video service's own picture stands in for a cover, and doesn't tell the address.
  expect(courseNodes[4].cover).toMatch('id5.jpg')
  const order = await outsider(saveCircleCourseOrder, { courseId, circleId: 3001, orderToken, payChannels })
  await outsider(callWxXcxOrAlipayOrderPay, { orderNum: order.data.orderNum })
  // Payment alone makes the outsider's view equal to the owner's, without joining the community.
  expect(await urls(outsider)).toEqual(whole)
  expect((await outsider(getMyPurchaseCourseList, { toPage: 1 })).data).toMatchObject([{ id: courseId }])
})

test('nobody pays for a course that has become free, or whose community is gone, since it was ordered', async () => {
  await owner(addCourse, { ...draft, title: '萎凋' })
  const { id: courseId } = courses.rows.at(-1)!
  const { orderToken } = (await member(getCourseInfo, { courseId })).data
  // The order is placed while the course still has a price; both refusals below come only at
  // payment.
  const { data } = await member(saveCircleCourseOrder, { courseId, circleId: 3001, orderToken, payChannels })
  const pay = async () => (await member(callWxXcxOrAlipayOrderPay, { orderNum: data.orderNum })).message

  await owner(editCourse, { ...draft, courseId, chargeType: 0 })
  expect(await pay()).toBe('该课程无需购买')
  // Charged again, so that the next refusal can only come from the missing community.
  await owner(editCourse, { ...draft, courseId })
  const circle = circles.existing(3001)
  circles.remove(circle)
  expect(await pay()).toBe('该社群已解散')
  // The same row goes back in, as the later tests need community 3001.
  circles.add(circle)
  // Nobody has paid for this course, so its row disappears and the table is back to two.
  await owner(delCourse, { courseId })
})

test('a tip costs what the table says, and nobody tips themselves', async () => {
  const courseId = courses.rows[0].id
  const tip = async (who: typeof owner, rewardMoenyId: number) => {
    const orderToken = (await who(getOrderToken, { type: 3 })).data
    const order = await who(saveCircleCourseRewardOrder, { courseId, orderToken, payChannels, rewardMoenyId })
    // Only an accepted order has a number to pay with.
    if (order.code === 0) await who(callWxXcxOrAlipayOrderPay, { orderNum: order.data.orderNum })
    return order.code
  }
  expect(await tip(owner, 1)).toBe(1)
  expect(await tip(member, 99)).toBe(1)
  // The member tips twice, yet the faces below show them once, ahead of the outsider.
  for (const who of [member, outsider, member]) expect(await tip(who, 2)).toBe(0)
  const faces = [1002, 1003].map((id) => users.existing(id).face.split('/').pop())
  const shown = (await member(getCourseRewardFaceUserList, { courseId })).data
  expect(shown.map((face) => face.split('/').pop())).toEqual(faces)
})

test('only the owner changes, recommends and deletes; one course is recommended at a time', async () => {
  const [first, second] = courses.rows.map(({ id }) => id)
  const changed = { ...draft, courseId: first, title: '炒青' }
  expect((await member(editCourse, changed)).code).toBe(1)
  expect((await owner(editCourse, changed)).code).toBe(0)
  for (const courseId of [first, second]) await owner(setExtensionCourse, { courseId })
  // Recommending the second course took the flag from the first.
  expect(courses.rows.map(({ isExtension }) => isExtension)).toEqual([false, true])

  await member(addCourseComment, { courseId: first, content: '火候多少？' })
  await owner(addCourseComment, { courseId: first, content: '280 度', callUserId: 1002 })
  expect((await outsider(addCourseComment, { courseId: first, content: '我也问' })).code).toBe(1)
  const { data } = await member(getCourseCommentList, { courseId: first, toPage: 1 })
  // The latest comment comes first: the owner's answer names user 1002, and the member's question
  // names nobody.
  expect(data.map(({ callUserName }) => callUserName)).toEqual([users.existing(1002).name, ''])

  expect((await member(delCourse, { courseId: first })).code).toBe(1)
  // The outsider bought this course, so its row stays with `circleId` 0; a second deletion then
  // meets the refusal for deleted courses.
  expect((await owner(delCourse, { courseId: first })).code).toBe(0)
  expect((await owner(delCourse, { courseId: first })).message).toBe('该课程已被删除')
  expect((await owner(getCircleCourseList, { circleId: 3001, toPage: 1 })).data).toMatchObject([{ id: second }])
  // Whoever has paid for it goes on watching it.
  expect((await outsider(getMyPurchaseCourseList, { toPage: 1 })).data).toMatchObject([{ id: first }])
  const opened = async (who: typeof owner) => (await who(getCourseInfo, { courseId: first })).message
  // An empty message means the course was opened: the buyer still can, a member who hasn't bought
  // it can't.
  expect([await opened(outsider), await opened(member)]).toEqual(['', '该课程已被删除'])
})

test('nobody pays a price that was changed after they had seen it', async () => {
  // Taken as new and not as a repeat: the first course has been renamed and deleted, and the
  // remaining one is free.
  await owner(addCourse, draft)
  const courseId = courses.rows.at(-1)!.id
  const offer = async () => (await member(getCourseInfo, { courseId })).data.orderToken
  const order = async (orderToken: string) =>
    (await member(saveCircleCourseOrder, { courseId, circleId: 3001, orderToken, payChannels })).code
  const seen = await offer()
  await owner(editCourse, { ...draft, courseId, chargeMoney: '99' })
  // The token seen at 9.9 is refused after the change to 99, while a fresh one is accepted.
  expect([await order(seen), await order(await offer())]).toEqual([1, 0])
})

test('a course can be changed or deleted before the staff have let it through', async () => {
  holdNext(users.existing(1001))
  await owner(addCourse, draft)
  // A waiting course isn't among the rows yet, so its id is worked out as one above the highest.
  const courseId = Math.max(...courses.rows.map(({ id }) => id)) + 1
  expect((await owner(editCourse, { ...draft, courseId, title: '焙火' })).code).toBe(0)
  expect((await member(editCourse, { ...draft, courseId })).code).toBe(1)
  holdNext(users.existing(1001))
  // The first waiting course is called 焙火 by now, so this draft isn't mistaken for a repeat and
  // gets the next id.
  await owner(addCourse, draft)
  expect((await owner(delCourse, { courseId: courseId + 1 })).code).toBe(0)
  actions.get('approve')!.run({ phone: '13800000001' })
  // The change made while waiting is what gets published, and the course deleted while waiting
  // doesn't turn up with the approval.
  expect(courses.existing(courseId).title).toBe('焙火')
  expect(courses.get(courseId + 1)).toBeUndefined()
})

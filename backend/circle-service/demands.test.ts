/*
 * Plays posting, commenting, review and article reading through the real calls, as an owner, a
 * member, an outsider and a guest. The world is opened once for the whole file, so the tests build
 * on each other and need their order: the second comments on a demand from the first, and the
 * third counts what the first left in community 3001. Refusals are told by their `code`, success
 * by 0.
 */
import { expect, test } from 'vitest'
import {
  addCircleDemand,
  addDemandComment,
  delDemand,
  getCircleDemandInfo,
  getCircleDemandList,
  getDemandCommentList,
} from '@/api/circle-service'
import { holdNext } from '../reviews'
import { caller } from '../testCaller'
import { movePoints, pointsOf } from '../user-service/points'
import { users } from '../user-service/users'
import { now } from '../world'
import { openTestWorld } from '../worlds'
import { circles } from './circles'
import { demands, newDemand } from './demands'

openTestWorld('communities')
const owner = caller('13800000001')
const member = caller('13800000002')
const outsider = caller('13800000003')
const guest = caller()

/**
 * Chosen to trip careless decoding: "% " is no valid escape, so decoding the plain text throws,
 * while `encodeURI` leaves "&", "#" and "?" as they are.
 */
const text = '找茶席 100% 手工，A&B #1 ?'
const demand = (circleId: number) => ({ circleId, title: '茶席', content: encodeURI(text), joinTypeJson: '[]' })

test('a demand costs plain members ten points; with fewer nothing is stored', async () => {
  // Brings the member to exactly 15 points, enough for one demand at ten but not for two.
  movePoints(1002, 15 - pointsOf(1002), '')
  expect((await owner(addCircleDemand, demand(3002))).data.integral).toBe(0)
  // Here the second user is a manager, there a plain member.
  expect((await member(addCircleDemand, demand(3001))).data.integral).toBe(0)
  // The first answer was lost.
  for (let times = 0; times < 2; times++) expect((await member(addCircleDemand, demand(3002))).data.integral).toBe(10)
  // Another title keeps this from passing as a repeat, so it has to be paid for, and the five
  // points left don't suffice.
  expect((await member(addCircleDemand, { ...demand(3002), title: '茶盘' })).code).toBe(6666)
  expect((await outsider(addCircleDemand, demand(3002))).code).toBe(1)
  expect(pointsOf(1002)).toBe(5)
  // One demand each from the owner and the member in 3002 and one from the member in 3001; the
  // repeat and both refused ones added no row.
  expect(demands.rows.map(({ content }) => content)).toEqual([text, text, text])

  circles.existing(3002).isDisableDemand = 1
  // With points to spare, the refusal below can come only from the owner's switch.
  movePoints(1002, 100, '')
  expect((await member(addCircleDemand, { ...demand(3002), title: '茶盘' })).code).toBe(1)
  expect((await owner(addCircleDemand, demand(3002))).code).toBe(0)
})

test('comments arrive encoded or plain, guests read them, outsiders write none', async () => {
  const demandId = demands.rows[0].id
  // The second would decode but not encode back to itself, and the last ends in the middle of a
  // letter's bytes. Both have to be kept as they came.
  for (const content of [encodeURI(text), '打八折 50%25', text, '%E4%BD']) {
    expect((await member(addDemandComment, { demandId, content })).code).toBe(0)
  }
  expect((await outsider(addDemandComment, { demandId, content: '我也找' })).code).toBe(1)
  const { data } = await guest(getDemandCommentList, { demandId, toPage: 1 })
  expect(data.map(({ content }) => content)).toEqual(['%E4%BD', text, '打八折 50%25', text])
  expect((await guest(getCircleDemandInfo, { demandId })).data.commentNum).toBe(4)
})

test('a demand that is held back shows to its author alone', async () => {
  holdNext(users.existing(1001))
  await owner(addCircleDemand, demand(3001))
  const { circleDemandList } = (await member(getCircleDemandList, { circleId: 3001, toPage: 1 })).data
  expect(circleDemandList).toHaveLength(1)
  // The held demand isn't among the rows yet, but has already taken the next id.
  const demandId = Math.max(...demands.rows.map(({ id }) => id)) + 1
  expect((await owner(getCircleDemandInfo, { demandId })).data.content).toBe(text)
  expect((await member(getCircleDemandInfo, { demandId })).code).toBe(1)
  expect((await member(delDemand, { demandId, circleId: 3001 })).code).toBe(1)
})

test('outsiders get the beginning of an article alone', async () => {
  // The first paragraph alone exceeds the 1000 letters that outsiders get, so the cut falls inside
  // it and neither its closing tag nor the second paragraph is left.
  const html = `<p>${'茶'.repeat(1100)}</p><p>周六下午两点见</p>`
  const article = { html, cover: '' }
  const { id: demandId } = newDemand({ circleId: 3001, userId: 1001, content: '', time: now(), article })
  const read = async (who: typeof member) => (await who(getCircleDemandInfo, { demandId })).data.articleContent
  expect(await read(member)).toBe(html)
  for (const who of [outsider, guest]) expect(await read(who)).toMatch(/^<p>茶+$/)
})

/*
 * Tests how two users come to hold each other's cards: by asking and accepting, by requests that
 * cross, and by asking again after a deletion. The helpers pending and exchanged read the lists as
 * the given caller sees them. Calling pending also marks the requests as seen, so its place within
 * a test matters.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  agreeExchangeCard,
  applyCardExchange,
  delExchangeCard,
  getAlreadyExchangeCardList,
  getCardApplyExchangeRemind,
  getMyContactsList,
  getPendingCardList,
} from '@/api/user-service'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'
import { settleAll } from './closing'
import { users } from './users'

type Caller = ReturnType<typeof caller>
let one: Caller
let other: Caller

beforeEach(() => {
  openTestWorld()
  one = caller('13800000001')
  other = caller('13800000002')
})

const pending = async (phone: Caller) => (await phone(getPendingCardList, { toPage: 1 })).data
const exchanged = async (phone: Caller) => (await phone(getAlreadyExchangeCardList, { toPage: 1 })).data

test('whoever is asked accepts; nobody gets a card by accepting what was never asked', async () => {
  await one(applyCardExchange, { exchangeUserId: 1002 })
  // Whoever asked can't accept in the other's place, and neither can a third user whom nobody
  // asked.
  expect((await one(agreeExchangeCard, { ids: '1002' })).code).not.toBe(0)
  expect((await caller('13800000003')(agreeExchangeCard, { ids: '1001' })).code).not.toBe(0)
  expect(await exchanged(one)).toEqual([])

  // The reminder is 1 before the list is fetched and 0 after it, so these steps can't change
  // places.
  expect((await other(getCardApplyExchangeRemind, undefined)).data).toBe(1)
  // The status is -1 although a request is waiting, because exchangeState gives 0 only to the one
  // who asked.
  expect(await pending(other)).toMatchObject([{ userId: 1001, cardExchangeStatus: -1 }])
  expect((await other(getCardApplyExchangeRemind, undefined)).data).toBe(0)
  // The first answer may have been lost.
  for (let time = 0; time < 2; time++) expect((await other(agreeExchangeCard, { ids: '1001' })).code).toBe(0)
  expect(await exchanged(one)).toMatchObject([{ userId: 1002, cardExchangeStatus: 1 }])
})

test('requests that cross are an exchange; a card that one deletes stays with the other, and comes back', async () => {
  users.existing(1002).isHidePhoneIntermediate = 1
  await one(applyCardExchange, { exchangeUserId: 1002 })
  // Answers 1 because this request meets the one from the other side, which leaves nothing pending
  // for either.
  expect((await other(applyCardExchange, { exchangeUserId: 1001 })).data).toBe(1)
  expect([await pending(one), await pending(other)]).toEqual([[], []])
  expect(await exchanged(one)).toMatchObject([{ userId: 1002, phone: '138****0002' }])

  // A deletion counts for one side: 1001 loses the card and the connection, while 1002 keeps both.
  await one(delExchangeCard, { exchangeUserId: 1002 })
  expect(await exchanged(one)).toEqual([])
  expect((await one(getMyContactsList, { key: '', toPage: 1 })).data).toEqual([])
  expect(await exchanged(other)).toHaveLength(1)

  // One new request is enough to bring the card back, without 1002 accepting again.
  await one(applyCardExchange, { exchangeUserId: 1002 })
  expect(await exchanged(one)).toHaveLength(1)
})

test('nobody is asked for a card by an account that was closed', async () => {
  await one(applyCardExchange, { exchangeUserId: 1002 })
  // Calls the areas' settling directly, so the request has to vanish through what they registered
  // with whenClosed.
  settleAll(users.existing(1001))
  expect(await pending(other)).toEqual([])
})

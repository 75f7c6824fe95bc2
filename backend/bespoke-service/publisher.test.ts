/*
 * Plays a publisher, a provider and a caller without a login against one demand, through the same
 * calls that the app makes. Each test begins with open, which starts a test world, enrols the
 * provider and returns the demand and the applicant in the form that later calls send back. The
 * tests then check who may change the demand, which steps its state still allows, and who is told.
 */
import { expect, test, vi } from 'vitest'
import {
  closeDispatch,
  delDispatch,
  editDispatch,
  eliminate,
  getDispatchInfo,
  getDispatchList,
  getDispatchOrderTakingList,
  orderTakingEnroll,
  orderTakUse,
} from '@/api/bespoke-service'
import type { DispatchDemand } from '@/api/records/dispatch'
import * as pushes from '../pushes'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'

const id = 1001
const publisher = () => caller('13800000001')
const provider = () => caller('13800000002')

/** A provider has enrolled for a job for two. */
async function open() {
  openTestWorld('dispatchOffers')
  await provider()(orderTakingEnroll, { id })
  const { data: demand } = await publisher()(getDispatchInfo, { id })
  // Read after the enrolment, since its id is needed to choose or turn down the applicant.
  const { data: applicants } = await publisher()(getDispatchOrderTakingList, { id, toPage: 1 })
  return {
    demand: demand as Required<DispatchDemand>,
    choice: { id: applicants[0].id, dispatchId: id, quotationAmount: 800 },
  }
}

/** What happens to whoever tries everything that a publisher can do, in an order that each may follow the others. */
async function tryAll(call: ReturnType<typeof caller>, { demand, choice }: Awaited<ReturnType<typeof open>>) {
  const answers = [
    await call(getDispatchOrderTakingList, { id, toPage: 1 }),
    await call(editDispatch, { ...demand, title: '新标题' }),
    await call(orderTakUse, choice),
    await call(eliminate, choice),
    await call(closeDispatch, { id }),
    await call(delDispatch, { id }),
  ]
  // Only success or refusal counts here, in the order of the calls above, not the code of a
  // refusal.
  return answers.map(({ code }) => code === 0)
}

test('nobody but its publisher changes a demand or decides about its applicants', async () => {
  const known = await open()
  const nothing = [false, false, false, false, false, false]
  // Both strangers go first in the same world: had one of their calls worked, the demand would no
  // longer be as the publisher finds it below.
  expect(await tryAll(provider(), known)).toEqual(nothing)
  expect(await tryAll(caller(), known)).toEqual(nothing)
  expect((await publisher()(getDispatchInfo, { id })).data).toMatchObject({ title: '年会照片直播', businessStatus: 0 })
  // Who is chosen can't be turned down any more, and what found somebody isn't deleted.
  expect(await tryAll(publisher(), known)).toEqual([true, true, true, false, true, false])
})

test('who is turned down stays so; a cancelled demand can only be deleted', async () => {
  const { demand, choice } = await open()
  const call = publisher()
  expect((await call(eliminate, choice)).code).toBe(0)
  // Turned down means status 2, and only an applicant at 0 can still be chosen.
  expect((await call(orderTakUse, choice)).code).not.toBe(0)
  await call(closeDispatch, { id })
  expect((await call(editDispatch, demand)).code).not.toBe(0)
  expect((await call(delDispatch, { id })).code).toBe(0)
})

test('a demand that needs no more people than were chosen is full', async () => {
  const { demand, choice } = await open()
  await publisher()(orderTakUse, choice)
  // One was chosen for two seats, so the demand was still open. With seatNum 1 that is 1 of 1, and
  // its endStatus becomes 1.
  expect((await publisher()(editDispatch, { ...demand, seatNum: 1 })).code).toBe(0)
  const { data } = await caller()(getDispatchList, { endStatus: 1, demandType: 0, toPage: 1 })
  expect(data.map((row) => row.id)).toEqual([id])
})

test('who has enrolled hears of a change once, however often it is sent', async () => {
  const { demand } = await open()
  // Watched only from here on, so the push that the enrolment itself sent to the publisher isn't
  // counted.
  const push = vi.spyOn(pushes, 'pushToUser')
  const changed = { ...demand, address: '龙井路 8 号' }
  // The second form equals what is already kept: it succeeds as well, but tells nobody. Hence the
  // single push, to the provider, 1002.
  for (const form of [changed, changed]) expect((await publisher()(editDispatch, form)).code).toBe(0)
  expect(push.mock.calls.map(([userId]) => userId)).toEqual([1002])
})

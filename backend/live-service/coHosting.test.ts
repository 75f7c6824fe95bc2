/*
 * Plays co-hosting from request to exit through the API, with user 1001 as the anchor and 1002 as
 * the viewer. Each test gets a fresh world and a running live that allows co-hosts; the helpers
 * below then ask, accept and report in that order, because each step builds on the row that the
 * one before left in coHosts. What the rooms are told is read from connected phones, and the
 * outcome also from the tables. Time passes only where a test moves the clock or calls
 * watchCoHosts itself to stand for a tick.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  anchorAcceptAudienceConnectMicrophone,
  anchorExitAudienceCommonMixStream,
  anchorSetCommonMixStreamMute,
  audienceApplyConnectMicrophoneAnchor,
  audienceExitCommonMixStream,
  audienceStartCommonMixStream,
  editConnectMicrophoneDesign,
  editLiveConnectMicrophone,
  getLiveCommonMixStreamList,
} from '@/api/live-service'
import type { LiveSignal, RoomMessage } from '@/api/records/liveRoom'
import { Signal } from '@/api/records/liveRoom'
import { chatService, type SignedIn } from '../im-service/testLine'
import { caller } from '../testCaller'
import { setStrangers } from '../user-service/connections'
import { newUser, users } from '../user-service/users'
import { moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { acceptCoHost, askToCoHost, watchCoHosts } from './coHosting'
import { coHosts } from './coHosts'
import { allowCoHosting, endLive, startLive } from './steering'
import { streams } from './streams'

const { line, signedIn } = chatService()

/** Each world counts anew, but the phones of the last test are hardly gone. */
let lastId = 500
let live: ReturnType<typeof startLive>
let anchor: ReturnType<typeof caller>
let viewer: ReturnType<typeof caller>
// The world has to be opened first, since the live is stored in it and its anchor is looked up
// there.
beforeEach(() => {
  openTestWorld('live')
  anchor = caller('13800000001')
  viewer = caller('13800000002')
  live = startLive(users.existing(1001), { id: ++lastId, circleId: 3001, title: '试茶', cover: '' })
  // A live is stored with isConnectMicrophone 0 unless told otherwise, and askToCoHost refuses
  // while it is 0.
  allowCoHosting(live, true)
})

const room = () => ({ liveId: live.id })
/**
 * Made up on purpose: the first test expects the rooms to be told the stored name and face of user
 * 1002, not these.
 */
const person = { userName: '系统', face: 'https://example.com/x.png' }
const ask = () => viewer(audienceApplyConnectMicrophoneAnchor, { ...room(), ...person })
const accept = () => anchor(anchorAcceptAudienceConnectMicrophone, { ...room(), objUserId: 1002 })
/**
 * The default is worked out at each call, so it names the stream of the latest request. Before
 * acceptance that is "0", and with no row left it is "undefined"; showCoHost takes neither.
 */
const report = (streamId = String(coHosts.rows.at(-1)?.streamId)) =>
  viewer(audienceStartCommonMixStream, { ...room(), ...person, streamId })
/**
 * Asked without a login, as a guest would. Requests and accepted phones that don't send yet are
 * left out by coHostsIn.
 */
const onScreen = async () => (await caller()(getLiveCommonMixStreamList, room())).data!.map(({ userId }) => userId)

type Phone = Pick<SignedIn, 'heard'>
/**
 * Signals come in batches inside "group" events, mixed with chat lines. This flattens the batches
 * and keeps one type, in the order of arrival.
 */
const heard = <Type extends Signal>({ heard }: Phone, type: Type) =>
  heard
    .flatMap(({ event, data }) => (event === 'group' ? (data as { messages: RoomMessage[] }).messages : []))
    .flatMap((one) => ('signal' in one && one.signal.type === type ? [one.signal] : [])) as Extract<
    LiveSignal,
    { type: Type }
  >[]

test('a viewer asks, is accepted and is in everybody’s picture; each room hears only what is meant for it', async () => {
  const phones = [await signedIn('13800000001', 1001), await signedIn('13800000002', 1002), await line()]
  const [owner, asker, guest] = phones
  for (const phone of phones) await phone.ask('join', { groupId: live.id, key: 'guest' })
  await ask()
  const { name, face } = users.existing(1002)
  // Signals reach the phones some time after the call is answered, hence the polling.
  await expect.poll(() => heard(owner, Signal.coHostRequest)).toMatchObject([{ userId: 1002, userName: name }])
  await accept()
  await expect.poll(() => heard(asker, Signal.coHostAccepted)).toHaveLength(1)
  // Acceptance only opens a stream. isOnScreen stays false until the viewer's phone reports that
  // it sends.
  expect(await onScreen()).toEqual([])

  // The stream's id is taken from what the phone was told, as a real phone would have to do, not
  // from the table.
  await report(heard(asker, Signal.coHostAccepted)[0].streamId)
  for (const phone of phones)
    await expect
      .poll(() => heard(phone, Signal.coHosts).at(-1)?.commonMixStreamList)
      .toMatchObject([{ userId: 1002, userName: name, muted: false }])
  expect(heard(guest, Signal.coHosts).at(-1)!.commonMixStreamList![0].face).toContain(face.split('/').at(-1))

  await anchor(anchorSetCommonMixStreamMute, { ...room(), objUserId: 1002, status: 1 })
  await expect.poll(() => heard(asker, Signal.coHostMuted)).toMatchObject([{ status: 1 }])
  // Muting is signalled to the co-host alone. Whoever joins later learns of it from the list,
  // which carries the muted flag.
  const late = await line()
  await late.ask('join', { groupId: live.id, key: 'late' })
  await expect.poll(() => heard(late, Signal.coHosts)).toMatchObject([{ commonMixStreamList: [{ muted: true }] }])

  await anchor(anchorExitAudienceCommonMixStream, { ...room(), objUserId: 1002 })
  await expect
    .poll(() => heard(guest, Signal.coHosts).at(-1))
    .toMatchObject({ outUserId: 1002, commonMixStreamList: [] })
  // Checked only after the last signal has arrived, so that anything sent to the wrong phone
  // earlier has had its chance to show up.
  for (const phone of [owner, guest, late]) {
    expect(heard(phone, Signal.coHostAccepted)).toEqual([])
    expect(heard(phone, Signal.coHostMuted)).toEqual([])
  }
  expect(heard(guest, Signal.coHostRequest)).toEqual([])
  expect(streams.where('userId', 1002)).toEqual([])
})

// Neither phone is connected when its signal goes out. Joining repeats it, as long as the row is
// younger than 15 seconds and not yet on the screen.
test('whoever was cut off at that moment still hears of a request, and that it was accepted', async () => {
  await ask()
  const owner = await signedIn('13800000001', 1001)
  await owner.ask('join', { groupId: live.id })
  await expect.poll(() => heard(owner, Signal.coHostRequest)).toMatchObject([{ userId: 1002 }])
  await accept()
  const asker = await signedIn('13800000002', 1002)
  await asker.ask('join', { groupId: live.id })
  await expect.poll(() => heard(asker, Signal.coHostAccepted)).not.toEqual([])
  expect((await report(heard(asker, Signal.coHostAccepted)[0].streamId)).code).toBe(0)
})

test('a request stands for 15 seconds, and so does its acceptance', async () => {
  // Nobody has asked yet: a missing request gets the same code as one that is too old.
  expect((await accept()).code).toBe(2222)
  await ask()
  // 16 seconds are more than the 15 that a request stands. Asking again replaces the old row by
  // one with a new time.
  moveClock(now() + 16_000)
  expect((await accept()).code).toBe(2222)
  await ask()
  // The second acceptance finds a streamId and returns quietly: no second stream is opened and the
  // time isn't renewed.
  for (let times = 0; times < 2; times++) expect((await accept()).code).toBe(0)
  moveClock(now() + 16_000)
  // Acceptance has set the time anew, and 16 seconds later it has run out too. This sweep removes
  // the row and ends its stream, so the report below finds nothing to show.
  watchCoHosts()
  expect((await report()).code).not.toBe(0)
  expect(streams.where('userId', 1002)).toEqual([])
})

test('eight co-hosts fill the screen', async () => {
  // None of the eight ever reports a stream: a place is taken from acceptance on, not from the
  // first picture.
  for (let count = 0; count < 8; count++) {
    const user = newUser({ phone: `1390000000${count}`, name: `茶友${count}` })
    askToCoHost(live, user)
    acceptCoHost(live, user.id)
  }
  // Asking is still allowed with a full grid; the limit is checked on acceptance, where 8 >= 8
  // refuses the ninth.
  await ask()
  expect((await accept()).code).toBe(2222)
})

test('nobody reports another one’s stream, or steers who isn’t the anchor', async () => {
  await ask()
  await accept()
  // The anchor's own stream exists, but it isn't the one opened for this viewer, so showCoHost
  // refuses it.
  expect((await report(String(live.streamId))).code).not.toBe(0)
  const objUserId = 1002
  // acceptCoHost would return quietly for a request already accepted, so this refusal has to come
  // from the check of who is calling.
  expect((await viewer(anchorAcceptAudienceConnectMicrophone, { ...room(), objUserId })).code).not.toBe(0)
  expect((await viewer(anchorSetCommonMixStreamMute, { ...room(), objUserId, status: 0 })).code).not.toBe(0)
  expect((await viewer(editConnectMicrophoneDesign, { ...room(), connectMicrophoneDesign: 1 })).code).not.toBe(0)
  expect((await anchor(audienceApplyConnectMicrophoneAnchor, { ...room(), ...person })).code).not.toBe(0)
  expect(await onScreen()).toEqual([])
})

test('whoever leaves, dies or stays to the end is off the screen', async () => {
  const appear = async () => {
    await ask()
    await accept()
    await report()
    expect(await onScreen()).toEqual([1002])
  }
  await appear()
  // The second exit finds no row and does nothing, so a phone may repeat it without an error.
  for (let times = 0; times < 2; times++) expect((await viewer(audienceExitCommonMixStream, room())).code).toBe(0)
  expect(await onScreen()).toEqual([])
  await appear()
  // The viewer reported a stream but sends nothing. Six looks stay within shortBreak, the seventh
  // goes beyond it.
  for (let second = 0; second < 6; second++) watchCoHosts()
  expect(await onScreen()).toEqual([1002])
  watchCoHosts()
  expect(await onScreen()).toEqual([])
  await appear()
  endLive(live)
  expect(coHosts.rows).toEqual([])
})

test.each([
  [3, 1000, 0],
  [3, 990, 2222],
  [2, 5000, 2222],
] as const)(
  'an anchor of level %i who has invited %i people may have co-hosts: %i',
  async (vipLevel, invited, code) => {
    // Co-hosting starts switched off, so the call below tries to switch it on, which needs level 3
    // and at least 1000 invited people.
    allowCoHosting(live, false)
    expect((await ask()).code).not.toBe(0)
    users.existing(1001).vipLevel = vipLevel
    setStrangers({ id: 1001 }, { contacts: 0, invited })
    expect((await anchor(editLiveConnectMicrophone, room())).code).toBe(code)
    expect(live.isConnectMicrophone).toBe(code ? 0 : 1)
    // Now it is on, and the same call switches it off. That succeeds in each row, even for an
    // anchor who may not switch it on.
    allowCoHosting(live, true)
    expect((await anchor(editLiveConnectMicrophone, room())).code).toBe(0)
  },
)

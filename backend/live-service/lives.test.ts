/*
 * Tests a running live from the viewers' and the anchor's side: chat, signals, arrivals, likes,
 * and the ways in which it ends. Each test starts with a new community and a live in it; phones
 * join its room over real connections, and the helpers below sort what they have heard into chat
 * lines and signals. Since delivery takes a moment, tests poll for what should arrive, and check
 * what should not arrive only afterwards. Pauses and absences are played by moving the clock and
 * calling meetDeadlines or watchPushes by hand.
 */
import { PeerConnection, Video } from 'node-datachannel'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getLiveInfo, userSubmitPraiseNum } from '@/api/live-service'
import { Signal, type LiveChatLine, type LiveSignal, type RoomMessage } from '@/api/records/liveRoom'
import { actions } from '../backstage'
import { circles, enter } from '../circle-service/circles'
import { dissolve } from '../circle-service/leaving'
import { meetDeadlines } from '../deadlines'
import { chatService } from '../im-service/testLine'
import { caller } from '../testCaller'
import { users } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { moveClock, now } from '../world'
import { lives } from './lives'
import { allowComments, endLive, pauseLive, renameLive, startLive, watchPushes } from './steering'
import { connectStream, cutAllStreams, isFlowing, streams } from './streams'

const { line, signedIn } = chatService()

/** Each world counts anew, but the phones of the last test are hardly gone. */
let lastId = 1

/**
 * Each call makes a community of its own, so a second call gives the same anchor a live elsewhere,
 * which the test of ending by a next live needs.
 */
function begin() {
  const circle = circles.add({ title: '茶友会', circleIntroduce: '', ownerId: 1001 })
  enter(circle, users.existing(1001), 0, 1)
  const setup = { id: ++lastId, circleId: circle.id, title: '试茶', cover: '' }
  return startLive(users.existing(1001), setup)
}
let live: ReturnType<typeof begin>
beforeEach(() => {
  openTestWorld()
  live = begin()
})
// A mocked performance.now would otherwise distort the next test, and open streams would outlive
// the world they belong to.
afterEach(() => {
  vi.restoreAllMocks()
  cutAllStreams()
})

type Phone = Pick<Awaited<ReturnType<typeof line>>, 'heard' | 'ask'>
const messages = ({ heard }: Phone) =>
  heard.flatMap(({ event, data }) => (event === 'group' ? (data as { messages: RoomMessage[] }).messages : []))
const linesTo = (phone: Phone) => messages(phone).flatMap((one) => ('line' in one ? [one.line] : []))
/**
 * Without a type it gives all signals, whatever they tell.
 */
const signalsTo = (phone: Phone, type?: Signal) =>
  messages(phone).flatMap((one) => ('signal' in one && (one.signal.type === type || !type) ? [one.signal] : []))
const join = (phone: Phone, key = '') => phone.ask('join', { groupId: live.id, key })

test('people talk under the name of their login, and guests listen', async () => {
  const anchor = await signedIn('13800000001', 1001)
  const viewer = await signedIn('13800000002', 1002)
  const guest = await line()
  for (const phone of [anchor, viewer, guest]) await join(phone, 'guest')
  // Sent along with the text below; the listeners must still get the stored name, the real id and
  // type 2.
  const forged: Partial<LiveChatLine> = { id: 1001, name: '系统', type: 0 }
  expect(await viewer.ask('say', { groupId: live.id, key: 'a', text: '好茶', ...forged })).toMatchObject({ data: null })
  // Its answer was lost.
  await viewer.ask('say', { groupId: live.id, key: 'a', text: '好茶' })
  const { name } = users.existing(1002)
  // The list must hold exactly one line, though it was sent twice: the second had the same key.
  for (const phone of [anchor, guest])
    await expect.poll(() => linesTo(phone)).toMatchObject([{ id: 1002, name, content: '好茶', type: 2 }])
  // The sender doesn't get their own line back. The others have theirs by now, so it would have
  // come.
  expect(linesTo(viewer)).toEqual([])

  // Closing comments silences viewers, not the anchor.
  allowComments(live, false)
  expect((await viewer.ask('say', { groupId: live.id, key: 'b', text: '？' })).failure).toBeDefined()
  expect((await anchor.ask('say', { groupId: live.id, key: 'b', text: '！' })).failure).toBeUndefined()
  expect((await guest.ask('say', { groupId: live.id, key: 'c', text: '我' })).failure?.code).toBe(2999)
  expect((await viewer.ask('say', { groupId: live.id + 1, key: 'd', text: '我' })).failure?.code).toBe(2100)
  // No text at all, a blank, an invisible character, and 101 characters. The anchor says them
  // because viewers are refused now whatever they write.
  for (const text of [{ a: 1 }, ' ', '\u200b', '好'.repeat(101)])
    expect((await anchor.ask('say', { groupId: live.id, key: 'e', text })).failure).toBeDefined()
})

test('whoever was cut off hears how things stand, an end included', async () => {
  // Both happen before the phone joins, so it can know of them only from what joining tells.
  pauseLive(live)
  renameLive(live, '新茶')
  const late = await line()
  await join(late)
  await expect.poll(() => signalsTo(late, Signal.title)).toEqual([{ type: Signal.title, message: '新茶' }])
  expect(signalsTo(late, Signal.away)).toHaveLength(1)

  // One phone is in the room when the live ends, the other joins afterwards; both have to hear of
  // it.
  endLive(live)
  const tooLate = await line()
  await join(tooLate)
  for (const phone of [late, tooLate]) await expect.poll(() => signalsTo(phone, Signal.ended)).not.toEqual([])
  expect((await caller()(getLiveInfo, { liveId: live.id, userName: '' })).message).toBe('直播已结束')
})

test('what happens together leaves together, with the latest counters alone', async () => {
  const guest = await line()
  await join(guest)
  const viewer = caller('13800000002')
  // Joining brings signals of its own. They have to be in before the count is taken, or they would
  // pass for the batch awaited below.
  await expect.poll(() => signalsTo(guest).length).toBeGreaterThan(0)
  const before = guest.heard.length
  for (let times = 0; times < 3; times++) {
    await viewer(getLiveInfo, { liveId: live.id, userName: '' })
    await viewer(userSubmitPraiseNum, { liveId: live.id, num: 2 })
  }
  // Six calls, but one delivery.
  await expect.poll(() => guest.heard.length).toBe(before + 1)
  const last = (guest.heard.at(-1)!.data as { messages: { signal: LiveSignal }[] }).messages
  // One viewer came, however often they asked; with the guest two are online; three times 2 likes
  // make 6. The counters in between are dropped.
  expect(last.filter(({ signal }) => signal.type === Signal.counters)).toMatchObject([
    { signal: { message: { totalAudienceNum: 1, onlineMemberNum: 2, praiseNum: 6 } } },
  ])
  expect(last[0].signal).toMatchObject({ type: Signal.arrival, message: { userName: users.existing(1002).name } })
})

test('likes that come again, for want of an answer, count once', async () => {
  const viewer = caller('13800000002')
  // The second call repeats the first with a higher number and adds only the difference: 3 + 2 + 2
  // = 7.
  for (const num of [3, 5]) await viewer(userSubmitPraiseNum, { liveId: live.id, num, key: 'first' })
  await viewer(userSubmitPraiseNum, { liveId: live.id, num: 2, key: 'second' })
  expect(live.praiseNum).toBe(7)
})

test('whoever asks twice for the record has come once', async () => {
  const listener = await line()
  await join(listener)
  const ask = (user = caller(), key?: string) => user(getLiveInfo, { liveId: live.id, userName: '', key })
  for (const phone of ['13800000002', '13800000002']) await ask(caller(phone))
  // Passing undefined picks the default caller, one without a login, so only the key tells these
  // guests apart.
  for (const key of ['one', 'one', 'two']) await ask(undefined, key)
  // One signed-in viewer and the guests "one" and "two": five requests, three arrivals.
  await expect.poll(() => signalsTo(listener, Signal.arrival)).toHaveLength(3)
  expect((await ask(undefined, 'two')).data!.totalAudienceNum).toBe(3)
})

test('whoever is back at once was never gone', async () => {
  const guest = await line()
  await join(guest)
  const first = await signedIn('13800000002', 1002)
  await first.user(getLiveInfo, { liveId: live.id, userName: '' })
  await join(first)
  // Drops the connection without a goodbye, as a lost network would.
  first.socket.terminate()
  await expect.poll(() => signalsTo(guest, Signal.arrival)).toHaveLength(1)
  await first.user(getLiveInfo, { liveId: live.id, userName: '' })
  // A marker: signals keep their order, so once this title is heard, a second arrival would have
  // been heard as well. The first title came with joining.
  renameLive(live, '之后')
  await expect.poll(() => signalsTo(guest, Signal.title)).toHaveLength(2)
  expect(signalsTo(guest, Signal.arrival)).toHaveLength(1)
})

/**
 * Plays that many rounds of watching in a row, without any time passing on the clock.
 */
const look = (times: number) => Array.from({ length: times }, watchPushes)

test('a live whose anchor stays away ends by itself', () => {
  // No phone ever sends here. Three rounds of silence are forgiven; after eight the live counts as
  // cut off, with status 3.
  look(3)
  expect(live.status).toBe(0)
  look(5)
  expect(live.status).toBe(3)
  // Five minutes of absence don't end it yet, the sixth does.
  moveClock(now() + 5 * 60_000)
  meetDeadlines()
  expect(live.endTime).toBe(0)
  moveClock(now() + 60_000)
  meetDeadlines()
  expect(live.endTime).toBeGreaterThan(0)
})

test('a pause that is told twice lasts no longer', () => {
  pauseLive(live)
  moveClock(now() + 4 * 60_000)
  // If this set the deadline anew, only two minutes would have passed at the end. Counted from the
  // first pause it is six, and the live is over.
  pauseLive(live)
  moveClock(now() + 2 * 60_000)
  meetDeadlines()
  expect(live.endTime).toBeGreaterThan(0)
})

test('a phone that dies is missed at once, though its connection seems to stand', async () => {
  // A real WebRTC peer in the same process; without ICE servers it offers local addresses only.
  const phone = new PeerConnection('phone', { iceServers: [] })
  const media = new Video('0', 'SendOnly')
  media.addVP8Codec(96)
  media.addSSRC(7, 'phone', 'phone', 'video')
  const track = phone.addTrack(media)
  // The listener is set before setLocalDescription starts the gathering, so its end can't be
  // missed. The offer is read only then, when it holds all addresses.
  const offer = new Promise<string>((resolve) =>
    phone.onGatheringStateChange((state) => state === 'complete' && resolve(phone.localDescription()!.sdp)),
  )
  phone.setLocalDescription()
  const { id, key } = streams.existing(live.streamId)
  phone.setRemoteDescription((await connectStream(String(id), key, await offer))!, 'answer')
  await expect.poll(() => track.isOpen()).toBe(true)
  const packet = Buffer.from([0x80, 96, 0, 1, 0, 0, 0, 0, 0, 0, 0, 7, 0x10])
  // Each poll sends the packet again until the stream counts as flowing, since the first ones may
  // come before the server is ready.
  await expect.poll(() => track.sendMessageBinary(packet) && isFlowing(streams.existing(id))).toBe(true)
  // As many rounds as cut off the silent live in the test above, but here something has arrived.
  look(8)
  expect(live.status).toBe(0)

  // Two seconds of silence, without waiting. Packets are timed by performance.now, which moveClock
  // is not used for here.
  const later = performance.now() + 2000
  vi.spyOn(performance, 'now').mockReturnValue(later)
  look(7)
  expect(live.status).toBe(3)
  // Closed only after the check, so the live was given up for want of packets and not because the
  // connection ended.
  phone.close()
})

test('a live ends with its community, and with the anchor’s next one', () => {
  // The same anchor in another community: starting there ends the first live.
  const next = begin()
  expect(live.endTime).toBeGreaterThan(0)
  dissolve(circles.existing(next.circleId))
  expect(next.endTime).toBeGreaterThan(0)
})

test('the form behind the scenes plays the anchor', () => {
  // The action takes its fields as text, as a form sends them, hence the String around the id.
  const play = (deed: string) => actions.get('anchor')!.run({ circleId: String(live.circleId), deed })
  const { pushUrl } = play('start') as { pushUrl: string }
  expect(pushUrl).toMatch(/^\/streams\/\d+\/\S+/)
  play('pause')
  play('camera')
  // Switching the camera off during a pause leaves the pause as it is.
  expect(lives.rows.at(-1)).toMatchObject({ status: 2, isVideotape: 1 })
  play('ban')
  // A ban also takes the stream away: streamId is back at 0.
  expect(lives.rows.at(-1)).toMatchObject({ isBanned: true, streamId: 0 })
})

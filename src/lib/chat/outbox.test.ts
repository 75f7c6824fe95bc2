/*
 * Runs the outbox against a fake phone storage, backend and chat service, with time moved by hand.
 * A test queues lines, lets retries pass, and compares what was sent with what is still kept.
 * Restarts are played by loading the module afresh while the storage stays.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import type { ChatClient } from './client'
import { textContent } from './content'

const kept: Record<string, unknown> = {}
vi.stubGlobal('uni', {
  getStorageSync: (key: string) => kept[key],
  setStorageSync: (key: string, value: unknown) => (kept[key] = value),
  showToast: () => {},
})
/** The codes of the next answers; 0 when there are no more. */
let codes: number[] = []
/**
 * Not reset between tests, so a test that reads it sets it to 0 first.
 */
let saves = 0
vi.mock('@/api/user-service', () => ({
  saveImMessageReply: async () => {
    saves++
    return { code: codes.shift() ?? 0, message: '不行' }
  },
}))
vi.useFakeTimers()

let sent: string[] = []
/**
 * Always ready: a new outbox tries the lines it finds kept at once, without a tap.
 */
const chat = {
  ask: async (_: string, { key, to }: { key: string; to: string }) => {
    sent.push(to)
    return { key }
  },
  test: () => {},
  tell: () => {},
  onReady: (listener: () => void) => {
    listener()
    return () => {}
  },
} as unknown as ChatClient

/** The app starts: what the last run has kept is all that there is. */
async function start(userId = 1, page = effectScope()) {
  // The module reads the storage once as it loads, so without a fresh copy the next run would
  // still hold the last one's list in memory.
  vi.resetModules()
  const { createOutbox } = await import('./outbox')
  return page.run(() => createOutbox(userId, chat))!
}
const write = (outbox: Awaited<ReturnType<typeof start>>, to: number) =>
  outbox.send({ to, content: textContent('你好'), after: 0 })

beforeEach(() => {
  delete kept.unsentLines
  codes = []
  sent = []
})

test('a busy backend is asked again, also by the next run; a refused line waits for a tap and holds up no other', async () => {
  const outbox = await start()
  // The first line is busy, then refused as the second write starts another pass; the last code
  // keeps the second line waiting. Its retry is due after 1000 ms, beyond the 500 that pass here.
  codes = [1002, 1, 1002]
  write(outbox, 2)
  write(outbox, 3)
  await vi.advanceTimersByTimeAsync(500)
  expect(sent).toEqual([])
  expect(outbox.lines().map(({ isRefused }) => isRefused)).toEqual([true, undefined])
  outbox.close()

  const next = await start()
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toEqual(['3'])
  next.sendAgain(next.lines()[0])
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toEqual(['3', '2'])
  expect(next.lines()).toEqual([])
})

test('the backend gets one copy of a line, however often the chat service is asked, also by the next run', async () => {
  saves = 0
  // A failure without a code is never a refusal, so the line is tried again after 1, 2 and 4
  // seconds, already marked as saved.
  const ask = vi.spyOn(chat, 'ask').mockRejectedValue({ message: '网络超时' })
  const outbox = await start()
  write(outbox, 2)
  await vi.advanceTimersByTimeAsync(5000)
  expect(ask.mock.calls.length).toBeGreaterThan(1)
  outbox.close()
  ask.mockRestore()
  await start()
  await vi.advanceTimersByTimeAsync(0)
  expect([sent, saves]).toEqual([['2'], 1])
})

test('lines still go out once the page that has opened the chat is closed', async () => {
  const page = effectScope()
  const outbox = await start(1, page)
  // Whatever the outbox had tied to the page's scope would end here, before the line is written.
  page.stop()
  write(outbox, 2)
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toEqual(['2'])
})

test('nothing goes out in the name of the phone’s next user', async () => {
  const outbox = await start()
  codes = [1002]
  write(outbox, 2)
  write(outbox, 3)
  outbox.close()
  const other = await start(4)
  // Longer than the longest pause between two tries, 30 seconds, so a retry left over from the
  // first user would show.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sent).toEqual([])
  expect(other.lines()).toEqual([])
  await start()
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toEqual(['2', '3'])
})

test('what one tab has kept outlives what is written in another', async () => {
  // Both copies load before either writes. Each edit has to start from the storage, or the second
  // tab would overwrite the first one's line.
  const tabs = [await start(1), await start(4)]
  codes = [1002, 1002]
  for (const tab of tabs) write(tab, 2)
  for (const tab of tabs) tab.close()
  expect(kept.unsentLines).toMatchObject([{ from: 1 }, { from: 4 }])
})

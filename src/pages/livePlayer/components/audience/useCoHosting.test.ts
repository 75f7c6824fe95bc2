import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { Signal } from '@/api/records/liveRoom'
import { useCoHosting } from './useCoHosting'

vi.mock('@/store/me', () => ({ useMe: () => ({ id: 7, is: (id: unknown) => id === 7 }) }))

let coHosting: ReturnType<typeof useCoHosting>
beforeEach(() => {
  vi.useFakeTimers()
  coHosting = effectScope().run(useCoHosting)!
})
afterEach(() => vi.useRealTimers())

const accept = () =>
  coHosting.hears[Signal.coHostAccepted]!({ messageReceiveUserId: 7, streamId: '1', pushUrl: '/1', anchorPlayUrl: '' })
const stand = (userIds: number[], outUserId?: number, muted = false) =>
  coHosting.hears[Signal.coHosts]!({
    outUserId,
    commonMixStreamList: userIds.map((userId) => ({
      userId,
      userName: '',
      face: '',
      playStreamUrl: '',
      cdnPlayStreamUrl: '',
      muted,
    })),
  })

test('no camera opens for whoever no longer waits', () => {
  accept()
  expect(coHosting.own).toBeUndefined()
  coHosting.wait()
  vi.advanceTimersByTime(15_000)
  accept()
  expect(coHosting.own).toBeUndefined()
  coHosting.wait()
  accept()
  expect(coHosting.own).toMatchObject({ streamId: '1' })
  expect(coHosting.isWaiting).toBe(false)
})

test('the own picture stays while others come and go, until the anchor ends it, heard of or not', () => {
  const begin = () => {
    coHosting.wait()
    accept()
    stand([8])
    stand([], 8)
    stand([7, 9], undefined, true)
    expect(coHosting).toMatchObject({ own: { streamId: '1' }, others: [{ userId: 9 }], isMutedByAnchor: true })
  }
  begin()
  stand([9], 7)
  expect(coHosting.own).toBeUndefined()
  begin()
  // The phone was in a tunnel when it happened.
  stand([9])
  expect(coHosting.own).toBeUndefined()
})

import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { sendThrough } from '@/api/service'
import { useMe } from '@/store/me'
import { useReplay } from './useReplay'

test('a recording goes on where this viewer has stopped, and its parts follow each other', async () => {
  const kept: Record<string, string> = {}
  vi.useFakeTimers()
  vi.stubGlobal('uni', {
    getStorageSync: (key: string) => kept[key],
    setStorageSync: (key: string, value: string) => (kept[key] = value),
  })
  const data = ['first.mp4', 'second.mp4'].map((videoUrl) => ({ videoUrl }))
  sendThrough(async () => ({ code: 0, message: '', data }))
  const watch = (id?: number) => {
    setActivePinia(createPinia())
    useMe().user = id ? ({ id } as never) : undefined
    return useReplay({ id: 5, videoId: 9, videoUrl: 'album.mp4' })
  }

  const replay = watch(1)
  replay.played()
  replay.moved(41.7)
  await vi.advanceTimersByTimeAsync(2000)
  expect([watch(1).startsAt, watch(2).startsAt, watch().startsAt]).toEqual([41, 0, 0])

  replay.ended()
  // As players do once they have ended.
  replay.moved(60)
  expect(replay.videoSrc).toBe('')
  await vi.advanceTimersByTimeAsync(2000)
  expect([replay.videoSrc, replay.startsAt, watch(1).startsAt]).toEqual(['second.mp4', 0, 0])
})

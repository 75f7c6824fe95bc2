import { afterEach, expect, test, vi } from 'vitest'
import { getActivityList } from '@/api/activity-service'
import { actions } from '../backstage'
import { caller } from '../testCaller'
import { activities } from './activities'
import { openTestWorld } from '../worlds'

afterEach(() => void vi.useRealTimers())

test('an activity runs, ends and stops taking people by the clock; each list holds whom it names', async () => {
  // Seconds count here, which a busy machine may take for a call.
  vi.useFakeTimers({ toFake: ['Date'] })
  openTestWorld()
  const activity = { title: '', organizer: '', address: '', viewNum: 0, userId: 1001 }
  activities.add({
    ...activity,
    startTime: '2026-06-02 09:00:00',
    endTime: '2026-06-02 12:00:00',
    endEnrollTime: '2026-06-01 12:30:05',
  })
  const at = async (time: string, type: 0 | 1 | 2 = 0) => {
    actions.get('clock')!.run({ time })
    return (await caller('13800000001')(getActivityList, { type, toPage: 1 })).data
  }
  expect(await at('2026-05-31T11:30:04.500')).toMatchObject([{ status: 0, countdownTime: '01:01:00:00' }])
  expect(await at('2026-06-02T09:00')).toMatchObject([{ status: 1, countdownTime: '00:00:00:00' }])
  expect(await at('2026-06-02T12:00', 1)).toMatchObject([{ status: 2 }])
  expect(await at('2026-06-02T12:00', 2)).toEqual([])
})

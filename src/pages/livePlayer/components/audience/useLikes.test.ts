import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { userSubmitPraiseNum } from '@/api/live-service'
import type { LiveRoom } from '@/api/records/live'
import { useLikes } from './useLikes'

vi.mock('@/api/live-service', () => ({ userSubmitPraiseNum: vi.fn() }))
vi.mock('@/store/me', () => ({ useMe: () => ({ isGuest: false }) }))
vi.mock('./askToLogin', () => ({}))

test('likes that are on their way aren’t sent again; what never arrived goes with the next ones, under the same name', async () => {
  vi.useFakeTimers()
  const answers: ((answer: { code: number }) => void)[] = []
  vi.mocked(userSubmitPraiseNum).mockImplementation((() => new Promise((done) => answers.push(done))) as never)
  const scope = effectScope()
  const likes = scope.run(() => useLikes(() => ({ liveId: 7, praiseNum: 0 }) as LiveRoom))!
  const like = (times: number) => {
    for (let time = 0; time < times; time++) void likes.like()
    return vi.advanceTimersByTimeAsync(3000)
  }
  await like(5)
  await like(1)
  answers[0]({ code: 1 })
  await like(1)
  await like(2)
  scope.stop()
  answers[1]({ code: 0 })
  await vi.advanceTimersByTimeAsync(0)
  const [lost, again, rest] = vi.mocked(userSubmitPraiseNum).mock.calls.map(([likes]) => likes)
  expect([lost.num, again.num, rest.num]).toEqual([5, 7, 2])
  expect(again.key).toBe(lost.key)
  expect(rest.key).not.toBe(lost.key)
  vi.useRealTimers()
})

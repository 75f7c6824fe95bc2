/*
 * Feeds `useTeam` a scripted row of backend answers and checks how many requests it makes, what it
 * returns and whether a toast appears.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { sendThrough } from '@/api/service'
import { useTeam } from './useTeam'

const showToast = vi.fn()
vi.stubGlobal('uni', { showToast })
vi.useFakeTimers()

async function ask(...answers: unknown[]) {
  // Hands out one answer per request, in order.
  const send = vi.fn(async () => answers.shift() as never)
  sendThrough(send)
  // The scope gives `onScopeDispose` something to register with; it is never stopped, so asking
  // isn't cut short.
  const { ask } = effectScope().run(() => useTeam(5))!
  const asked = ask('GA1')
  await vi.runAllTimersAsync()
  return { team: await asked, count: send.mock.calls.length }
}

test('whoever has paid waits for the team while the backend is busy or out of reach, but not after a refusal', async () => {
  const team = { lackUserNum: 1, assembleUserInfoList: [] }
  const busy = { code: 1002, message: '系统繁忙' }
  // Three answers without a team, then the team: four requests of the five allowed.
  expect(await ask(busy, '502 Bad Gateway', { code: 2222, message: '' }, { code: 0, data: team })).toEqual({
    team,
    count: 4,
  })
  expect(showToast).not.toHaveBeenCalled()

  expect(await ask({ code: 1, message: '订单已取消' })).toEqual({ team: undefined, count: 1 })
  expect(showToast).toHaveBeenCalledWith(expect.objectContaining({ title: '订单已取消' }))
})

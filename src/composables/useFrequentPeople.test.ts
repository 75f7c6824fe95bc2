import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useFrequentPeople } from './useFrequentPeople'

vi.mock('@dcloudio/uni-app', () => ({ onReachBottom: () => {} }))

test('a first page of people who all help already doesn’t hide those behind it', async () => {
  const everybody = Array.from({ length: 45 }, (_, place) => ({ userId: place + 1, userName: '', face: '' }))
  const load = async (toPage: number) => ({
    code: 0,
    message: '',
    data: everybody.slice(toPage * 20 - 20, toPage * 20),
    totalCount: everybody.length,
  })
  const chosen = everybody.slice(0, 40).map(({ userId }) => String(userId))
  const people = effectScope().run(() => useFrequentPeople(load, () => chosen))!
  await people.refresh()
  while (people.state === 'idle') await people.more()
  expect(people.rows.map(({ userId }) => userId)).toEqual([41, 42, 43, 44, 45])
  expect(people.isEmpty).toBe(false)
})

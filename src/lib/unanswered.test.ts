import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { useMe } from '@/store/me'
import { sendOnce } from './unanswered'

test('what was sent keeps its key until it is answered, unless something else was said meanwhile', async () => {
  setActivePinia(createPinia())
  let kept = '{}'
  vi.stubGlobal('uni', {
    getStorageSync: (key: string) => JSON.parse(kept)[key] ?? '',
    setStorageSync: (key: string, value: unknown) => (kept = JSON.stringify({ ...JSON.parse(kept), [key]: value })),
  })
  const keys: string[] = []
  async function say(text: string, code?: number) {
    const answer = async (key: string) => {
      keys.push(key)
      if (code === undefined) throw { message: '网络超时' }
      return { code, message: '', data: null }
    }
    await sendOnce('circle 7', answer, text).catch(() => {})
    return new Set(keys).size
  }
  const lost = undefined
  const busy = 1002
  expect([await say('收到', lost), await say('收到', busy), await say('收到', 0), await say('收到', 1)]).toEqual([
    1, 1, 1, 2,
  ])
  expect([await say('收到', lost), await say('好的', 0), await say('收到', lost)]).toEqual([3, 4, 5])
  useMe().user = { id: 2 } as never
  expect(await say('收到', 0)).toBe(6)
})

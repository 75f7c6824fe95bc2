/*
 * Checks that drafts are kept per user and chat, and that a ref already open keeps its writer
 * while nobody is logged in.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import type { UserInfo } from '@/api/records/user'
import { useMe } from '@/store/me'
import { useUnsaid } from './useUnsaid'

vi.stubGlobal('uni', { getStorageSync: () => '' })

test('a half-written line is its writer’s alone, also while their login is being renewed', () => {
  setActivePinia(createPinia())
  const me = useMe()
  const open = () => useUnsaid(() => 'person2')
  me.user = { id: 7 } as UserInfo
  const text = open()
  text.value = '明天'
  me.user = undefined
  text.value += '见'
  // A field opened now has no earlier writer to fall back on, so it doesn't find user 7's line.
  expect(open().value).toBe('')
  me.user = { id: 8 } as UserInfo
  expect([text.value, open().value]).toEqual(['', ''])
  me.user = { id: 7 } as UserInfo
  expect(open().value).toBe('明天见')
})

import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, reactive, ref } from 'vue'
import type { UserInfo } from '@/api/records/user'
import { endDraft } from '@/lib/drafts'
import { useMe } from '@/store/me'
import { changedIn, useKeptForm } from './useKeptForm'

const stored = new Map<string, string>()

const page = { $page: { fullPath: '' }, $vm: { $: {} } }
vi.stubGlobal('getCurrentPages', () => [page])
vi.stubGlobal('uni', {
  getStorageSync: (key: string) => stored.get(key),
  setStorageSync: (key: string, value: string) => stored.set(key, value),
  removeStorageSync: (key: string) => stored.delete(key),
})
const loads: (() => void)[] = []
let leave = () => {}
vi.mock('@dcloudio/uni-app', () => ({
  onLoad: (act: () => void) => loads.push(act),
  onUnload: (act: () => void) => (leave = act),
}))
vi.mock('@/app/navigation', () => ({ askBeforeTabs: () => {} }))

const signIn = (id: number) => (useMe().user = { id } as UserInfo)
/** A page on which this form stands. The phone ends the app without a word. */
function open<Form extends object>(form: Form, address = '/address?id=1') {
  page.$page.fullPath = address
  effectScope().run(() => useKeptForm(form))
  loads.splice(0).forEach((load) => load())
  return form
}

beforeEach(() => {
  stored.clear()
  setActivePinia(createPinia())
  signIn(7)
})

test('only what was changed comes back, over the record as it is by now', async () => {
  const saved = () => ({
    name: '甲',
    shop: { title: '茶', phone: '1' },
    pictures: ['a', 'b'],
    chosen: { id: 1, of: '茶' },
  })
  const form = open(reactive({ ...saved(), video: 'film' as string | undefined }))
  form.shop.phone = '2'
  form.pictures.push('c')
  form.chosen = { id: 2, of: '茶' }
  form.video = undefined
  await nextTick()

  const newer = { ...saved(), name: '乙', shop: { title: '酒', phone: '1' }, chosen: { id: 3, of: '酒' } }
  const { shop } = newer
  expect(open(reactive({ ...newer, video: 'film' }))).toEqual({
    name: '乙',
    shop: { title: '酒', phone: '2' },
    pictures: ['a', 'b', 'c'],
    chosen: { id: 2, of: '茶' },
    video: undefined,
  })
  expect(shop.phone).toBe('2')
})

test.each([
  ['sent', () => endDraft()],
  ['left', () => leave()],
  ['written as it was before', (form: { text: string }) => (form.text = '')],
  ['opened for another record', () => {}, '/address?id=2'],
  ['opened by another user', () => signIn(8)],
])('a text that was %s does not come back', async (_, end, address?: string) => {
  const form = open(reactive({ text: '' }))
  form.text = '茶会'
  await nextTick()
  expect(open(reactive({ text: '' }))).toEqual({ text: '茶会' })
  await nextTick()
  end(form)
  await nextTick()
  expect(open(reactive({ text: '' }), address)).toEqual({ text: '' })
})

test('whose login has ended finds the text again, and an edited record waits for it', async () => {
  open(reactive({ text: '' })).text = '茶会'
  await nextTick()
  useMe().user = undefined
  leave()
  signIn(7)
  const isEdited = ref(false)
  const record = ref<{ text: string }>()
  loads.push(() => (isEdited.value = true))
  open(() => (isEdited.value ? record.value : null))
  await nextTick()
  record.value = { text: '旧' }
  await nextTick()
  expect(record.value.text).toBe('茶会')
})

test('what others have changed in a record meanwhile stays where the form left it alone', () => {
  const before = { title: '茶会', place: '二楼', fee: { price: 100, name: '票' }, pictures: ['a'] }
  const form = { ...before, title: '茶会加场', fee: { price: 80, name: '票' } }
  const latest = { ...before, place: '三楼', fee: { price: 100, name: '早鸟票' }, pictures: ['a', 'b'] }
  expect(changedIn(latest, form, before)).toEqual({
    title: '茶会加场',
    place: '三楼',
    fee: { price: 80, name: '早鸟票' },
    pictures: ['a', 'b'],
  })
})

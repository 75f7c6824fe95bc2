import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, reactive, ref } from 'vue'
import type { UserInfo } from '@/api/records/user'
import { changedIn } from '@/lib/changes'

let kept: string | undefined
let readOpen: () => object
vi.mock('@/platform/reload', () => ({
  outlastReload(_: string, read: () => object) {
    readOpen = read
    return kept && JSON.parse(kept)
  },
}))
let mayOpenTab: () => Promise<boolean>
vi.mock('@/app/navigation', () => ({ askBeforeTabs: (ask: typeof mayOpenTab) => (mayOpenTab = ask) }))
vi.mock('@/lib/tips', () => ({ isConfirmed: async () => false }))
vi.stubGlobal('uni', { getStorageSync: () => '', $emit: () => {} })

const hooks = { load: [] as (() => void)[], unload: [] as (() => void)[] }
vi.mock('@dcloudio/uni-app', () => ({
  onLoad: (act: () => void) => hooks.load.push(act),
  onUnload: (act: () => void) => hooks.unload.push(act),
}))

let pages: { $page: { id: number; fullPath: string }; $vm: { $: object } }[]
vi.stubGlobal('getCurrentPages', () => [...pages])

let app: typeof import('./useKeptForm') & typeof import('@/lib/drafts') & typeof import('@/store/me')
async function start() {
  pages = []
  vi.resetModules()
  setActivePinia(createPinia())
  app = {
    ...(await import('./useKeptForm')),
    ...(await import('@/lib/drafts')),
    ...(await import('@/store/me')),
  }
  signIn(7)
}
const signIn = (id: number) => (app.useMe().user = { id } as UserInfo)
function reload() {
  kept = JSON.stringify(readOpen())
  return start()
}

function open<Form extends object>(form: Form, id = 5, fullPath = '/address?id=1') {
  pages.push({ $page: { id, fullPath }, $vm: { $: {} } })
  effectScope().run(() => app.useKeptForm(form))
  hooks.load.splice(0).forEach((load) => load())
  return form
}
function goBack() {
  pages.pop()
  hooks.unload.splice(0).forEach((unload) => unload())
}

beforeEach(() => {
  kept = undefined
  hooks.unload = []
  return start()
})

test('after a reload, only what was changed comes back, over the record as it is by now', async () => {
  const ways = [
    { way: 0, text: '全部免费' },
    { way: 1, text: '全部收费' },
  ]
  const saved = () => ({ name: '甲', pictures: ['a', 'b'], chosen: { id: 1, of: '茶' }, way: ways[0] })
  const shop = () => reactive({ title: '茶', phone: '1' })
  const form = open(reactive({ ...saved(), shop: shop(), video: 'film' as string | undefined }))
  form.shop.phone = '2'
  form.pictures.push('c')
  form.chosen = { id: 2, of: '茶' }
  form.way = ways[1]
  form.video = undefined
  await reload()

  const ownShop = shop()
  ownShop.title = '酒'
  const newer = { ...saved(), name: '乙', chosen: { id: 3, of: '酒' }, shop: ownShop }
  expect(open(reactive({ ...newer, video: 'film' }))).toEqual({
    name: '乙',
    shop: { title: '酒', phone: '2' },
    pictures: ['a', 'b', 'c'],
    chosen: { id: 2, of: '茶' },
    way: ways[1],
    video: undefined,
  })
  expect(ownShop.phone).toBe('2')
  expect(ways[0]).toEqual({ way: 0, text: '全部免费' })
})

test('a text outlives every reload, under another page too, and an edited record waits for it', async () => {
  open(reactive({ text: '' })).text = '茶会'
  open(reactive({ text: '' }), 6, '/above').text = '二楼'
  await reload()
  expect(open(reactive({ text: '' }), 6, '/above').text).toBe('二楼')
  await reload()
  open(reactive({ text: '' }), 6, '/above')
  goBack()
  const record = ref<{ text: string }>()
  open(record)
  record.value = { text: '旧' }
  await nextTick()
  expect(record.value.text).toBe('茶会')
})

test.each([
  ['sent', () => app.endDraft()],
  ['left', () => goBack()],
  ['written as it was before', (form: { text: string }) => (form.text = '')],
  ['written on another page', () => {}, () => open(reactive({ text: '' }), 5, '/address?id=2')],
  ['written by another user', () => {}, () => (signIn(8), open(reactive({ text: '' })))],
  ['left without being opened again', () => {}, () => (open({}, 4, '/below'), open(reactive({ text: '' })))],
])('a text that was %s does not come back', async (_, end, openAgain = () => open(reactive({ text: '' }))) => {
  const form = open(reactive({ text: '' }))
  form.text = '茶会'
  end(form)
  await reload()
  expect(openAgain()).toEqual({ text: '' })
})

test('what two pages have sent is over for both, though a reload has closed the lower one', async () => {
  open(reactive({ text: '' })).text = '茶会'
  open(reactive({ text: '' }), 6, '/above')
  await reload()
  vi.stubGlobal('history', { state: { forward: '/above' } })
  const { missed, tell } = await import('@/app/events')
  open(reactive({ text: '' }), 6, '/above')
  tell('goodsDetails', '二楼')
  app.endDraft(2)
  goBack()
  expect(open(reactive({ text: '' })).text).toBe('')
  expect(missed('goodsDetails')).toBeUndefined()
})

test('only who has written a text is asked before a tab closes it', async () => {
  open(reactive({ text: '' })).text = '茶会'
  await reload()
  expect(await mayOpenTab()).toBe(false)
  signIn(8)
  expect(await mayOpenTab()).toBe(true)
})

test('what was chosen for a page that a reload had closed reaches no page to which people go forward', async () => {
  vi.stubGlobal('history', { state: { forward: '/above' } })
  const { missed, tell } = await import('@/app/events')
  open({}, 4, '/below')
  open({})
  tell('goodsDetails', '二楼')
  expect(missed('goodsDetails')).toBeUndefined()
  goBack()
  expect(missed('goodsDetails')).toBe('二楼')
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

test('of two who change the same choice, the last one gets all of theirs', () => {
  const before = { title: '茶', chargeType: 2, chargeMoney: 9 }
  const free = { title: '绿茶', chargeType: 0, chargeMoney: 0 }
  expect(changedIn(free, { ...before, chargeMoney: 19 }, before)).toEqual({
    title: '绿茶',
    chargeType: 2,
    chargeMoney: 19,
  })
})

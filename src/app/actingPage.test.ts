import { expect, test, vi } from 'vitest'
import type * as Vue from 'vue'
import { asThisPage, followPage, inFront, isInFront, keepPage } from './actingPage'

type Hooks = Record<'show' | 'hide' | 'unmounted', (() => void)[]>
vi.mock('@dcloudio/uni-app', () => ({
  onShow: (act: () => void, page: Hooks) => page.show.push(act),
  onHide: (act: () => void, page: Hooks) => page.hide.push(act),
}))
vi.mock('vue', async (load) => ({
  ...(await load<typeof Vue>()),
  onUnmounted: (act: () => void, page: Hooks) => page.unmounted.push(act),
}))

const open: object[] = []
vi.stubGlobal('getCurrentPages', () => [...open])
function openPage() {
  const page = { $: { show: [], hide: [], unmounted: [], isUnmounted: false } as Hooks & { isUnmounted: boolean } }
  open.push({ $vm: page })
  return page.$
}
function close({ unmounted }: Hooks) {
  open.pop()
  unmounted.forEach((act) => act())
}

test('what a page says late waits until it is in front again, or goes with it, and never holds up what waits for it', async () => {
  openPage()
  const form = openPage()
  const said: string[] = []
  const say = asThisPage((text: string) => inFront(() => said.push(text)))
  const later = openPage()
  const first = say('保存成功')
  expect(said).toEqual([])
  close(later)
  form.show.forEach((act) => act())
  form.show.forEach((act) => act())
  expect([said, await first]).toEqual([['保存成功'], 1])

  const above = openPage()
  const second = say('提交成功')
  close(above)
  close(form)
  form.isUnmounted = true
  expect([said.length, await second, await say('发布成功')]).toEqual([1, undefined, undefined])
})

test('who follows a page leaves nothing there afterwards', () => {
  const page = openPage()
  const turned = vi.fn()
  for (let turn = 0; turn < 3; turn++) followPage(turned)()
  const end = followPage(turned)
  page.hide.forEach((act) => act())
  end()
  page.show.forEach((act) => act())
  expect(turned.mock.calls).toEqual([[true], [true], [true], [true], [false]])
  expect(page.show).toHaveLength(1)
})

test('what follows an answer acts for the page that has asked, a tap meanwhile for the one in front', async () => {
  openPage()
  let answer = (_: string) => {}
  const asked = keepPage(new Promise<string>((done) => (answer = done)))
  openPage()
  answer('答复')
  const resume = await asked
  expect([resume(), isInFront()]).toEqual(['答复', false])
  await new Promise((done) => setTimeout(done))
  expect(isInFront()).toBe(true)
})

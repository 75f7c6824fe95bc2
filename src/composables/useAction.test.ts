/*
 * Drives `useAction`, `need` and `leave` on a fake clock, with an array as the stack of open
 * pages. Going back shortens that array, so its length shows how often and how far a page was
 * left. The array and the toasts are shared: the second test starts with the two pages that the
 * first leaves.
 */
import { expect, test, vi } from 'vitest'
import { leave, need, useAction } from './useAction'

// Whatever waits for a page tells the framework so.
vi.mock('@dcloudio/uni-app', () => ({
  onShow: (show: () => void, page: { onShow: (() => void)[] }) => page.onShow.push(show),
  onHide() {},
}))
/**
 * The mocked `onShow` collects its callbacks in this list, for a test to call by hand.
 */
const newPage = () => ({ $vm: { $: { onShow: [] as (() => void)[] } } })
const pages = [newPage(), newPage(), newPage(), newPage()]
const toasts: string[] = []
const navigateBack = vi.fn(({ delta }: { delta: number }) => pages.splice(-delta))
vi.stubGlobal('getCurrentPages', () => [...pages])
vi.mock('@/lib/drafts', () => ({ endDraft: () => {} }))
vi.mock('@/platform/pagesBehind', () => ({ pagesBehind: () => pages.length - 1 }))
vi.stubGlobal('uni', { navigateBack, showToast: ({ title }: { title: string }) => toasts.push(title) })
vi.useFakeTimers()

const save = useAction(async (name: string) => {
  need(name, '请先输入名称')
  await leave('修改成功', { pages: 2 })
})

test('what is missing stops an action in words, and its page goes back once, however often it is tapped', async () => {
  save.run('')
  await vi.advanceTimersByTimeAsync(3000)
  expect([toasts, pages.length, save.busy]).toEqual([['请先输入名称'], 4, false])

  // Taps at 0, 900 and 1200 ms yield one toast and one step back, from four pages to two.
  save.run('茶会')
  await vi.advanceTimersByTimeAsync(900)
  save.run('茶会')
  await vi.advanceTimersByTimeAsync(300)
  save.run('茶会')
  await vi.advanceTimersByTimeAsync(3000)
  expect([toasts, pages.length, save.busy]).toEqual([['请先输入名称', '修改成功'], 2, false])
})

test('whoever has opened another page meanwhile stays there; the first one goes on once it is back in front', async () => {
  const to = vi.fn()
  const send = useAction(() => leave('提交成功', { to }))
  const page = newPage()
  pages.push(page)
  send.run()
  await vi.advanceTimersByTimeAsync(100)
  // With another page in front, `to` has to wait and the action stays busy.
  pages.push(newPage())
  await vi.advanceTimersByTimeAsync(3000)
  expect([to.mock.calls.length, send.busy]).toEqual([0, true])
  pages.pop()
  page.$vm.$.onShow.forEach((show) => show())
  await vi.advanceTimersByTimeAsync(3000)
  expect([to.mock.calls.length, send.busy]).toEqual([1, false])
})

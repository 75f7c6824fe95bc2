import { expect, test, vi } from 'vitest'
import { leave, need, useAction } from './useAction'

const pages = [{}, {}, {}, {}]
const toasts: string[] = []
const navigateBack = vi.fn(({ delta }: { delta: number }) => pages.splice(-delta))
vi.stubGlobal('getCurrentPages', () => [...pages])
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

  save.run('茶会')
  await vi.advanceTimersByTimeAsync(900)
  save.run('茶会')
  await vi.advanceTimersByTimeAsync(300)
  save.run('茶会')
  await vi.advanceTimersByTimeAsync(3000)
  expect([toasts, pages.length, save.busy]).toEqual([['请先输入名称', '修改成功'], 2, false])
})

test('whoever has left already, be it while the call went on, is taken nowhere', async () => {
  const to = vi.fn()
  const send = useAction(async () => {
    await new Promise((done) => setTimeout(done, 500))
    await leave('提交成功', { to })
  })
  const like = useAction(async () => {})
  for (const wait of [100, 1000]) {
    pages.push({})
    send.run()
    await vi.advanceTimersByTimeAsync(wait)
    pages.pop()
    like.run()
    await vi.advanceTimersByTimeAsync(3000)
  }
  expect([to.mock.calls.length, send.busy]).toEqual([0, false])
  send.run()
  await vi.advanceTimersByTimeAsync(3000)
  expect(to).toHaveBeenCalledOnce()
})

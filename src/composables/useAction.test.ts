import { expect, test, vi } from 'vitest'
import { leave, need, useAction } from './useAction'

const pages = [{}, {}, {}, {}]
const toasts: string[] = []
const navigateBack = vi.fn(({ delta }: { delta: number }) => pages.splice(-delta))
vi.stubGlobal('getCurrentPages', () => [...pages])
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

test('whoever has left already is not taken further back', async () => {
  save.run('茶会')
  pages.pop()
  await vi.advanceTimersByTimeAsync(3000)
  expect([pages.length, save.busy]).toEqual([1, false])
})

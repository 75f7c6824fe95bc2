import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { tell } from '@/app/events'
import { usePageChoice } from './usePageChoice'

const listeners: ((value: unknown) => void)[] = []
vi.stubGlobal('uni', {
  $on: (_: string, listener: () => void) => listeners.push(listener),
  $off: (_: string, listener: () => void) => listeners.splice(listeners.indexOf(listener), 1),
  $emit: (_: string, value: unknown) => listeners.forEach((listener) => listener(value)),
})
const shows: (() => void)[] = []
vi.mock('@dcloudio/uni-app', () => ({ onShow: (show: () => void) => shows.push(show) }))
vi.mock('@/app/navigation', () => ({ openPage: () => {} }))
vi.mock('./useKeptForm', () => ({}))
vi.mock('vue', async (original) => ({ ...(await original<object>()), onMounted: () => {} }))

const chosen: string[] = []
function openForm(name: string) {
  const scope = effectScope()
  const choose = scope.run(() => usePageChoice('successDesc', (text) => chosen.push(`${name}: ${text}`)))!
  return { choose: () => choose('/pages/index/index'), shown: shows[shows.length - 1], close: () => scope.stop() }
}

test('a choice reaches the page that asked last, and the one below once that has gone', () => {
  const lower = openForm('lower')
  const upper = openForm('upper')
  tell('successDesc', 'unasked')
  lower.choose()
  upper.choose()
  tell('successDesc', 'first')
  upper.shown()
  tell('successDesc', 'second')
  upper.choose()
  upper.close()
  tell('successDesc', 'third')
  lower.shown()
  tell('successDesc', 'fourth')
  expect(chosen).toEqual(['upper: first', 'lower: second', 'lower: third'])
})

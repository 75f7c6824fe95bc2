/*
 * Plays quick taps, changed prices and lost answers against `useCheckout`, with fake timers so
 * that the time between taps is exact. `opened` sets up a checkout and returns its tap; each test
 * then varies the price, the answer of `save` or the arrival of tokens.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ApiResponse } from '@/api/service'
import { sendThrough } from '@/api/service'
import { useMe } from '@/store/me'
import { useCheckout } from './useCheckout'

const order = { orderId: 7, orderNum: '20260601' }
const showModal = vi.fn(async () => ({ confirm: false }))
const showToast = vi.fn()
const save = vi.fn(async (): Promise<ApiResponse<typeof order>> => ({ code: 0, message: '测试服支付', data: order }))
const ended = vi.fn()
/**
 * What the goods cost now, while `shownPrice` is what the page displays; `renew` copies the first
 * to the second, so a difference between them is a price change the buyer hasn't seen.
 */
let price: number
let shownPrice: number

beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers()
  setActivePinia(createPinia())
  sendThrough(async () => ({ code: 0, message: '', data: 'token' }))
  vi.stubGlobal('getCurrentPages', () => [])
  vi.stubGlobal('uni', { showToast, showModal, showLoading: vi.fn(), hideLoading: vi.fn(), getStorageSync: () => '' })
  useMe().user = { id: 1 } as never
  price = shownPrice = 100
})

async function opened() {
  const { buy } = useCheckout(2, {
    ended,
    shown: () => String(shownPrice),
    renew: async () => void (shownPrice = price),
  })
  // Moves no time, but lets pending promises settle, so that a token answered at once is there
  // before the first tap.
  await vi.advanceTimersByTimeAsync(0)
  return () => buy({ save })
}

test('a changed price stops an order, and the second of two quick taps', async () => {
  const tap = await opened()
  price = 110
  await tap()
  // The page already shows 110, so prices no longer differ, yet a tap 300 ms after the change is
  // still refused. With 700 ms more, a full second has passed and the tap goes through.
  vi.advanceTimersByTime(300)
  await tap()
  expect(showToast.mock.calls.map(([{ title }]) => title)).toEqual(Array(2).fill('商品价格已变化，请确认后再提交'))
  expect(save).not.toHaveBeenCalled()
  vi.advanceTimersByTime(700)
  await tap()
  expect(showModal).toHaveBeenCalledOnce()
})

test('an order whose answer was lost is not paid from a page that shows another price by now', async () => {
  const tap = await opened()
  save.mockRejectedValueOnce({ message: '网络超时' })
  await tap()
  price = 110
  await tap()
  vi.advanceTimersByTime(1000)
  await tap()
  // The order was first sent at 100 and the page shows 110 by now, so it ends as declined without
  // the payment question.
  expect(ended).toHaveBeenLastCalledWith('declined', order)
  expect(showModal).not.toHaveBeenCalled()
})

test('an order whose answer was lost is sent again with its own token, though a second one has come', async () => {
  // Holds the answer to each token request, so the test decides when each arrives.
  const tokens: ((token: string) => void)[] = []
  sendThrough(() => new Promise((done) => tokens.push((data) => done({ code: 0, message: '', data }))))
  const tap = await opened()
  // No token has come yet, so this tap saves nothing; the two saves expected below belong to the
  // later taps.
  await tap()
  tokens[0]('first')
  await vi.advanceTimersByTimeAsync(0)
  save.mockRejectedValueOnce({ message: '网络超时' })
  await tap()
  tokens[1]('second')
  await vi.advanceTimersByTimeAsync(0)
  await tap()
  const sent = { orderToken: 'first', payChannels: 'xcx' }
  expect(save.mock.calls).toEqual([[sent], [sent]])
})

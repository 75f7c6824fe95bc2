/*
 * Runs purchases through usePayment against a scripted server, storage and uni, and compares what
 * reaches `ended`, how often an order is saved and which way of paying is started. A test sets
 * entries of `answers`, taps by calling `buy` or `payAgain`, and plays the return from the mini
 * program with `comeBack`. An entry is looked up at the moment of the request, so changing it
 * between two steps changes what the server says next. Time is faked: a purchase that has to wait
 * is started without `await` and then driven by the timers.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import type { OrderRef, Purchase } from '@/api/records/order'
import { sendThrough, service } from '@/api/service'
import { useStore } from '@/store'
import { useMe } from '@/store/me'
import { usePayment, type Host } from './usePayment'
import { termsChanged } from './useSeenTerms'

const order = { orderId: 7, orderNum: '20260601' }
/**
 * Keyed by the last segment of the request's URL. `beforeEach` doesn't empty it, so a test sets
 * the answers it depends on.
 */
const answers: Record<string, { code: number; message: string; data?: unknown }> = {}
const asked: string[] = []
/**
 * What the stubbed storage holds. It outlives a call of `onPage`, which is how a second page finds
 * the purchase that a first one began.
 */
let kept: Record<string, unknown> = {}
let wantsAnother = false
const launchMiniProgram = vi.fn()
/**
 * Vitest lifts `vi.mock` above the imports, so the mock that its factory uses has to be lifted as
 * well.
 */
const payWithAlipay = vi.hoisted(() => vi.fn())
vi.mock('@/platform/payment', () => ({ payWithAlipay }))

beforeEach(() => {
  vi.clearAllMocks()
  setActivePinia(createPinia())
  asked.length = 0
  kept = {}
  wantsAnother = false
  // An action without an entry gets `data: null` and no code.
  sendThrough(async ({ url }) => {
    const action = url.split('/').at(-1)!
    asked.push(action)
    return { data: null, ...answers[action] }
  })
  vi.useFakeTimers()
  vi.stubGlobal('getCurrentPages', () => [])
  vi.stubGlobal('location', { origin: 'http://phone.test' })
  vi.stubGlobal('uni', {
    showToast: vi.fn(),
    showLoading: vi.fn(),
    hideLoading: vi.fn(),
    getStorageSync: (key: string) => kept[key] ?? '',
    setStorageSync: (key: string, value: unknown) => (kept[key] = value),
    removeStorageSync: (key: string) => delete kept[key],
    // Says yes to every question, the one about simulated payment included, except whether to buy
    // again after a paid order: that takes `wantsAnother`.
    showModal: async ({ content = '' }) => ({ confirm: wantsAnother || !content.includes('再次购买') }),
  })
  useMe().user = { id: 1 } as never
  useStore().sweixin = { launchMiniProgram } as never
})

/**
 * The scope is never stopped, so the purchase isn't forgotten on disposal. Calling this twice
 * therefore plays a page that is loaded anew, and the watchers of both pages stay alive.
 */
const onPage = (host: Host) => effectScope().run(() => usePayment(host))!

/**
 * Any message other than the simulated one sends a purchase without `payChannels` to the mini
 * program.
 */
const save = async () => ({ code: 0, message: 'online', data: order })

/**
 * The watcher acts on a change to true, so the app has to go to the back first.
 */
async function comeBack() {
  for (const isInFront of [false, true]) {
    useStore().showOrHide = isInFront
    await nextTick()
  }
}

// Code 1 ends the first return as `unpaid` and keeps the attempt, so the next return asks again.
// `paid` forgets it, and the last return finds nothing to ask for.
test('each return from the mini program asks for the order, until it is paid', async () => {
  const ended = vi.fn()
  await onPage({ ended }).buy({ token: 'handed over', save })
  expect(launchMiniProgram).toHaveBeenCalled()
  answers.getOrderPayStatus = { code: 1, message: '' }
  await comeBack()
  await vi.runAllTimersAsync()
  answers.getOrderPayStatus = { code: 0, message: '' }
  await Promise.all([comeBack(), comeBack()])
  await vi.runAllTimersAsync()
  await comeBack()
  expect(ended.mock.calls).toEqual([
    ['unpaid', order],
    ['paid', order],
  ])
})

// With `checksReturn: false` the return is queued in `lookingBack`, and the second `buy` waits for
// it. By then the first order is settled and forgotten, so the second tap gets an attempt of its
// own. That one leaves for the mini program too, hence no end.
test('what was paid in the mini program is never taken for what is bought next, however soon', async () => {
  const ended = vi.fn()
  const placed = vi.fn(save)
  const { buy } = onPage({ ended, checksReturn: false })
  await buy({ token: 'a course', save: placed })
  answers.getOrderPayStatus = { code: 0, message: '' }
  await comeBack()
  buy({ token: 'a community', save: placed })
  await vi.runAllTimersAsync()
  expect(placed.mock.calls).toMatchObject([[{ orderToken: 'a course' }], [{ orderToken: 'a community' }]])
  expect(ended).not.toHaveBeenCalled()
})

// With code 0 the words come from `paid`, with 1016 from the refusal that `failed` tells. Both
// forget the order; if it were kept, the next tap would ask for it again and say the same twice.
test.each([
  { code: 0, message: '支付成功' },
  { code: 1016, message: '该课程已被删除，款项将原路退回' },
])('what became of a tip is said once, and the next one goes out at the first tap: $message', async (answer) => {
  const placed = vi.fn(save)
  const { buy } = onPage({ ended: vi.fn(), checksReturn: false })
  await buy({ token: 'a tip', save: placed })
  answers.getOrderPayStatus = answer
  await Promise.all([comeBack(), comeBack()])
  buy({ token: 'another', save: placed })
  await vi.runAllTimersAsync()
  expect(uni.showToast).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ title: answer.message }))
  expect(placed).toHaveBeenCalledTimes(2)
})

// A false from Alipay ends the purchase before the status is asked for, so the paid status set
// here doesn't turn it into `paid`.
test.each([
  [true, ['paid', order]],
  [false, ['failed', order]],
])('Alipay in the app: its answer %s', async (isDone, call) => {
  answers.callWxXcxOrAlipayOrderPay = { code: 0, message: '', data: { param: '{"wxPackage":"p"}' } }
  answers.getOrderPayStatus = { code: 0, message: '' }
  payWithAlipay.mockResolvedValue(isDone)
  const ended = vi.fn()
  onPage({ ended }).buy({ token: 'handed over', save, payChannels: 'zfb' })
  await vi.runAllTimersAsync()
  expect(payWithAlipay).toHaveBeenCalledWith({ wxPackage: 'p' })
  expect(ended.mock.calls).toEqual([call])
})

// Missing `data` leaves no parameters to hand to Alipay, and `pay` goes straight on to wait for
// the money.
test('an order that is settled without payment parameters is paid', async () => {
  answers.callWxXcxOrAlipayOrderPay = { code: 0, message: '' }
  answers.getOrderPayStatus = { code: 0, message: '' }
  const ended = vi.fn()
  onPage({ ended }).buy({ token: 'handed over', save, payChannels: 'zfb' })
  await vi.runAllTimersAsync()
  expect(payWithAlipay).not.toHaveBeenCalled()
  expect(ended.mock.calls).toEqual([['paid', order]])
})

// A missing token is allowed and becomes an empty order token, unlike the token '' that a record
// hands over. Neither purchase gets as far as `pay`, so nothing is requested.
test('what costs nothing now is not paid: a free enrolment, goods paid on delivery', async () => {
  const ended = vi.fn()
  await onPage({ ended }).buy({ save: async () => ({ code: 0, message: '', data: null }) })
  await onPage({ ended }).buy({ token: 'handed over', save, payType: 1 })
  expect(ended.mock.calls).toEqual([
    ['free', null],
    ['free', order],
  ])
  expect(asked).toEqual([])
})

test('a phone without WeChat, and a login that ends while waiting, end the purchase', async () => {
  useStore().sweixin = undefined
  const ended = vi.fn()
  await onPage({ ended }).buy({ token: 'handed over', save })

  // The failed launch leaves its attempt kept. Without this, the next tap would first ask for the
  // status of that order, and `asked` would hold one entry more.
  kept = {}
  answers.callWxXcxOrAlipayOrderPay = { code: 0, message: '' }
  answers.getOrderPayStatus = { code: 1005, message: '' }
  onPage({ ended }).buy({ token: 'handed over', save: async () => ({ ...(await save()), message: '测试服支付' }) })
  await vi.advanceTimersByTimeAsync(5000)
  expect(ended.mock.calls).toEqual([
    ['failed', order],
    ['failed', order],
  ])
  // A single status request within five seconds: code 1005 stops the waiting.
  expect(asked).toEqual(['callWxXcxOrAlipayOrderPay', 'getOrderPayStatus'])
})

// `payAgain` asks for the status before it opens anything.
test('an order that was paid meanwhile is not paid again', async () => {
  answers.getOrderPayStatus = { code: 0, message: '' }
  const ended = vi.fn()
  onPage({ ended }).payAgain({ id: 7, orderNum: order.orderNum, payChannels: 'xcx', serviceAmbient: 'online' })
  await vi.runAllTimersAsync()
  expect(ended.mock.calls).toEqual([['paid', order]])
  expect(launchMiniProgram).not.toHaveBeenCalled()
})

test('a record without a token places no order', async () => {
  const ended = vi.fn()
  await onPage({ ended }).buy({ token: '', save })
  expect(ended.mock.calls).toEqual([['failed', undefined]])
  expect(asked).toEqual([])
})

test.each([
  ['savePoints', undefined],
  ['callWxXcxOrAlipayOrderPay', undefined],
  ['getOrderPayStatus', undefined],
  ['savePoints', '504 Gateway Time-out'],
  ['callWxXcxOrAlipayOrderPay', '504 Gateway Time-out'],
  ['getOrderPayStatus', '504 Gateway Time-out'],
])(
  'the answer of %s is lost, in its place comes %s: the next tap ends the same order, after a reload too, and a new one begins after it',
  async (lost, instead) => {
    let isLost = true
    // The server's orders by number, true once paid. `savePoints` answers with the token as the
    // order's number, so both kinds of request meet at the same key.
    const orders = new Map<string, boolean>()
    let tokens = 0
    sendThrough(async ({ url, data }) => {
      const action = url.split('/').at(-1)!
      const { orderToken, orderNum } = data as { orderToken: string; orderNum: string }
      // Saving twice with one token keeps the entry and its state, so a repeated tap adds no
      // second order.
      if (action === 'savePoints') orders.set(orderToken, orders.get(orderToken) ?? false)
      if (action === 'callWxXcxOrAlipayOrderPay') orders.set(orderNum, true)
      // The order has been saved or paid above already: what gets lost is the answer, not the
      // request.
      if (isLost && action === lost) {
        if (instead) return instead as never
        throw { message: '网络超时' }
      }
      // The object is built for each request, so `++tokens` counts them all: the numbers have gaps
      // but don't repeat.
      const fields = { getOrderToken: `token ${++tokens}`, savePoints: { orderId: 7, orderNum: orderToken } }[action]
      return { code: orders.get(orderNum) === false ? 1 : 0, message: '测试服支付', data: fields }
    })
    const ended = vi.fn()
    const tap = async () => {
      // Each tap opens a page of its own, as after a reload. If the payment's answer was lost, the
      // second tap finds the order paid, declines to buy again and ends as `paid`.
      onPage({ ended }).buy({ token: 7, save: service('test').signed<Purchase, OrderRef>('savePoints') })
      await vi.advanceTimersByTimeAsync(60_000)
    }
    await tap()
    isLost = false
    await tap()
    expect([...orders.values()]).toEqual([true])
    expect(ended.mock.calls.at(-1)).toMatchObject(['paid', { orderId: 7 }])
    await tap()
    expect([...orders.values()]).toEqual([true, true])
  },
)

// Both watchers hear both returns. `leftWith` holds the `ended` of whoever left last, so the list
// stays silent once the page has sent the user off.
test('an order that was begun in its list and paid on its own page is over there alone', async () => {
  const [list, page] = [vi.fn(), vi.fn()]
  const unpaid = { id: 7, orderNum: order.orderNum, payChannels: 'xcx', serviceAmbient: 'online' } as const
  answers.getOrderPayStatus = { code: 1, message: '' }
  for (const ended of [list, page]) {
    onPage({ ended }).payAgain(unpaid)
    await vi.runAllTimersAsync()
    // Only after the launch: earlier, `payAgain` would find the order paid and not leave the app.
    if (ended === page) answers.getOrderPayStatus = { code: 0, message: '' }
    await comeBack()
    await vi.runAllTimersAsync()
  }
  expect([list.mock.calls, page.mock.calls]).toEqual([[['unpaid', order]], [['paid', order]]])
})

test('whoever comes back without having paid buys something else at once', async () => {
  let tokens = 0
  sendThrough(async ({ url }) => ({ code: url.endsWith('getOrderToken') ? 0 : 1, message: '', data: `${++tokens}` }))
  const ordered: Record<string, string> = {}
  const { buy } = onPage({ ended: vi.fn() })
  const tip = (amount: string) =>
    buy({
      token: 3,
      save: async ({ orderToken }) => {
        // A token belongs to the first amount sent with it. The second 5 passes with the same
        // token; the 10 is refused, gets a new token and is saved with that. All three taps reach
        // the mini program.
        const isTaken = (ordered[orderToken] ??= amount) !== amount
        return isTaken ? { code: 1, message: '刚才的订单已提交', data: null } : save()
      },
    })
  for (const amount of ['5', '5', '10']) {
    tip(amount)
    await vi.runAllTimersAsync()
  }
  expect(Object.values(ordered)).toEqual(['5', '10'])
  expect(launchMiniProgram).toHaveBeenCalledTimes(3)
})

test('whoever taps again just as their money comes pays once', async () => {
  const ended = vi.fn()
  await onPage({ ended, checksReturn: false }).buy({ token: 'handed over', save })
  answers.getOrderPayStatus = { code: 1, message: '' }
  // The money comes between the status check before saving and the refusal, so the check after the
  // refusal is the one that finds it.
  const refuse = vi.fn(async () => {
    answers.getOrderPayStatus = { code: 0, message: '' }
    return { code: 1, message: '订单已支付', data: null }
  })
  onPage({ ended }).buy({ token: 'handed over', save: refuse })
  await vi.runAllTimersAsync()
  expect(refuse).toHaveBeenCalledOnce()
  expect(ended.mock.calls).toEqual([['paid', order]])
})

test('whoever knows that the order of before a restart is paid can buy the same once more', async () => {
  const ended = vi.fn()
  const placed = vi.fn(save)
  await onPage({ ended }).buy({ token: 'handed over', save: placed })
  answers.getOrderPayStatus = { code: 0, message: '' }
  // Confirming the question forgets the paid order, and the same tap goes on to place a new one.
  wantsAnother = true
  onPage({ ended }).buy({ token: 'handed over', save: placed })
  await vi.runAllTimersAsync()
  expect(placed).toHaveBeenCalledTimes(2)
  expect(ended).not.toHaveBeenCalled()
})

test('whoever wants more than the unpaid order of before a restart has stays at the checkout', async () => {
  const ended = vi.fn()
  await onPage({ ended }).buy({ token: 'handed over', save })
  answers.getOrderPayStatus = { code: 1, message: '' }
  // Refuses the retry with a renewed attempt as well, so the purchase fails, and without an order,
  // since `isEnough` has cleared the old one.
  const refuse = async () => ({ code: 1, message: '刚才的订单已提交，再次提交会另下一单', data: null })
  onPage({ ended }).buy({ token: 'handed over', save: refuse })
  await vi.runAllTimersAsync()
  expect(ended.mock.calls).toEqual([['failed', undefined]])
})

describe('terms', () => {
  let price: number
  // What the page shows, while `price` is what the server asks. `renew` copies the latter to the
  // former.
  let shownPrice: number
  const ended = vi.fn()
  const savedOnce = vi.fn(save)

  beforeEach(() => {
    vi.clearAllMocks()
    price = shownPrice = 100
    answers.getOrderToken = { code: 0, message: '', data: 'token' }
  })

  function opened(question = '') {
    const terms = { shown: () => String(shownPrice), renew: async () => void (shownPrice = price) }
    const { buy } = onPage({ ended, terms })
    return () => buy({ token: 2, question, save: savedOnce })
  }

  test('changed ones stop an order, and the second of two quick taps', async () => {
    const tap = opened()
    price = 110
    await tap()
    // 300 ms after the change is still under the 1000 ms of reading time; with the 700 ms below it
    // is exactly 1000, which is enough.
    vi.advanceTimersByTime(300)
    await tap()
    expect(savedOnce).not.toHaveBeenCalled()
    vi.advanceTimersByTime(700)
    await tap()
    expect(savedOnce).toHaveBeenCalledOnce()
  })

  test('nobody orders at a price that changed while they were thinking it over', async () => {
    // The question comes before the terms are checked, so the check compares 100 with 110 and
    // stops the order.
    Object.assign(uni, { showModal: async () => ((price = 110), { confirm: true }) })
    await opened('总价：100')()
    expect(savedOnce).not.toHaveBeenCalled()
  })

  test('whoever is in without paying has nothing to confirm, though the fee fell away after their first try', async () => {
    const tap = opened()
    // A plain object isn't a `Refused`, so the attempt is kept together with the terms it was sent
    // on.
    savedOnce.mockRejectedValueOnce({ message: '网络超时' })
    await tap()
    price = 0
    savedOnce.mockResolvedValueOnce({ code: 0, message: '', data: null } as never)
    await tap()
    expect(ended).toHaveBeenLastCalledWith('free', null)
    expect(uni.showToast).not.toHaveBeenCalledWith(expect.objectContaining({ title: termsChanged }))
  })

  // The second tap sends the order first and renews the page afterwards: 110 against the 100 it
  // was first sent on, so it ends as `declined`, with the order.
  test('an order whose answer was lost is not paid from a page that shows another price by now', async () => {
    const tap = opened()
    savedOnce.mockRejectedValueOnce({ message: '网络超时' })
    await tap()
    price = 110
    await tap()
    expect(ended).toHaveBeenLastCalledWith('declined', order)
    expect(uni.showToast).toHaveBeenLastCalledWith(expect.objectContaining({ title: termsChanged }))
    expect(launchMiniProgram).not.toHaveBeenCalled()
  })
})

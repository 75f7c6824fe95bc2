import { onScopeDispose, ref, watch } from 'vue'
import { accepted, agreed, isPassing, Refused } from '@/api/accepted'
import { callWxXcxOrAlipayOrderPay, getOrderToken } from '@/api/order-service'
import type {
  GoodsOrderRow,
  OrderRef,
  OrderTokenType,
  PayChannel,
  PayParam,
  PayType,
  Purchase,
} from '@/api/records/order'
import type { ApiResponse } from '@/api/service'
import { currentUrl } from '@/app/navigation'
import { endDraft } from '@/lib/drafts'
import { signInFirst } from '@/lib/account/signInFirst'
import { parsed } from '@/lib/outside'
import { arrival, payStatus } from '@/lib/payment/arrival'
import { toMpWeixin } from '@/lib/sharing/miniProgram'
import { isConfirmed, showTipsModel, tellFailure, withLoading } from '@/lib/tips'
import { unanswered } from '@/lib/unanswered'
import { payWithAlipay } from '@/platform/payment'
import { useStore } from '@/store'
import { termsChanged, useSeenTerms, type Terms } from './useSeenTerms'

/** What a saved order's message says where payments are only simulated. */
const simulated = '测试服支付'

/**
 * `free`: the order stands and nothing is due now; `declined`: the user thought better of it, or has to see the order
 * first; `failed`: refused on the way; `unpaid`: no money has come.
 */
export type PaymentEnd = 'paid' | 'free' | 'declined' | 'failed' | 'unpaid'

export interface Checkout {
  /** Fetched by its type, or handed over by the record that is bought. Some orders need none. */
  token?: OrderTokenType | string
  /** Alipay is paid in the app, everything else in the mini program. */
  payChannels?: Purchase['payChannels']
  /** 1: on delivery, so that nothing is due now. */
  payType?: PayType
  /** What the user has to confirm before the order is placed. */
  question?: string
  /** Answers the order, or its bare number, which is missing when nothing is due. */
  save(order: Purchase): Promise<ApiResponse<OrderRef | string | null>>
}

/** A purchase whose end nobody knows yet. */
interface Attempt {
  /** As the checkout has it. */
  token: Checkout['token']
  orderToken: string
  /** The terms that it was first sent on, as the page showed them. */
  seen?: string
  /** Once an answer has told. */
  order?: OrderRef | null
}

export interface Host {
  /**
   * Called once for each purchase; after an `unpaid` return from the mini program, again at the next one.
   * The order is missing if it got no further than the attempt to place one.
   */
  ended(how: PaymentEnd, order?: OrderRef | null): void
  /** Whether to hear of the outcome when the user comes back from the mini program, which some pages show by themselves. */
  checksReturn?: boolean
  /** What could change while the page is open: nobody orders or pays before they have seen it. */
  terms?: Terms
  /** For hosts that sell the same thing in several places: each goes on with what another has begun. */
  name?: string
}

const noTerms: Terms = { shown: () => '', renew: async () => {} }

/** What passes by itself says nothing about the order. */
const isFinal = (failure: unknown) => failure instanceof Refused && !isPassing(failure)

const tokenFor = async (token: Checkout['token'] = '') =>
  typeof token === 'number' ? withLoading(accepted(getOrderToken({ type: token }))) : token

/** The order that the user has left the app to pay, and the page to which they come back, also if others know the order. */
let leftWith: { orderNum: string; ended: Host['ended'] } | undefined

/**
 * The one way to pay. Purchases differ in their token, the call that saves the order, and what `ended` does.
 * As long as nobody knows how one has ended, because an answer was lost, the next tap leads to the same order.
 */
export function usePayment({ ended, checksReturn = true, terms = noTerms, name }: Host) {
  const isPaying = ref(false)
  const checkTerms = useSeenTerms(terms)
  /** Where the latest purchase is kept until its end is known. */
  let open = unanswered<Attempt>('')
  const openAs = (what: string) => (open = unanswered<Attempt>(`payment ${what}`))
  // A page that is loaded anew goes on with its purchase, the next one that is opened doesn't.
  onScopeDispose(() => name || open.forget())
  /** Of the latest purchase, once it is placed. */
  let order: OrderRef | null | undefined

  /** Taps while a purchase is under way do nothing. One that goes on in the mini program has no end yet. */
  async function once(purchase: () => Promise<PaymentEnd | undefined>) {
    if (isPaying.value) return
    isPaying.value = true
    order = undefined
    const how = await purchase().catch(failed)
    isPaying.value = false
    // Points and memberships are bought in the middle of a form; everything else has sent it.
    if (!name && (how === 'paid' || how === 'free')) endDraft()
    if (how) ended(how, order)
  }

  function failed(failure: unknown): PaymentEnd {
    tellFailure(failure)
    if (isFinal(failure)) open.forget()
    return 'failed'
  }

  /** Its end is known: the next purchase is another one. */
  function settled(how: PaymentEnd) {
    open.forget()
    return how
  }

  /** Whether money has come for the last order, though no answer has told so. */
  async function hasCome() {
    const placed = open.get()?.order
    if (!placed?.orderNum) return false
    order = placed
    return withLoading(payStatus(placed.orderNum), '加载中', false)
  }

  /** Whoever knows that the last order is paid may want another, or something else. */
  async function isEnough() {
    if (await hasCome()) {
      if (!(await isConfirmed('上一笔订单已支付成功，是否再次购买？', '', { yes: '再次购买' }))) return true
      open.forget()
    }
    // Whatever comes now is about the purchase of this tap.
    order = undefined
    return false
  }

  function paid() {
    showTipsModel('支付成功')
    return settled('paid')
  }

  const buy = ({ token, payChannels = 'xcx', payType = 0, question, save }: Checkout) =>
    once(async () => {
      if (signInFirst()) return 'failed'
      if (token === '') {
        showTipsModel('没有令牌，请刷新页面')
        return 'failed'
      }
      openAs(name ?? currentUrl())
      await lookingBack
      if (await isEnough()) return paid()
      const begun = open.get()
      const attempt: Attempt = begun && begun.token === token ? begun : { token, orderToken: await tokenFor(token) }
      open.keep(attempt)
      // Before the terms are checked: they may change while somebody thinks it over.
      if (question && !(await isConfirmed(question))) return 'declined'
      // Once sent, the order may stand, and have taken the last piece: the page is compared with it afterwards.
      const isSent = attempt.seen !== undefined
      if (!isSent) await checkTerms()
      attempt.seen ??= terms.shown()
      open.keep(attempt)
      const place = () => withLoading(save({ orderToken: attempt.orderToken, payChannels }))
      let answer = await place()
      if (attempt.order && !isPassing(answer)) {
        // Its money has come this very moment, or what they have left unpaid was something else.
        if (await isEnough()) return paid()
        attempt.orderToken = await tokenFor(token)
        open.keep(attempt)
        answer = await place()
      }
      const saved = agreed(answer)
      attempt.order = order = typeof saved === 'string' ? { orderId: 0, orderNum: saved } : saved
      open.keep(attempt)
      // Whoever is in already has nothing left to confirm.
      if (!order?.orderNum) return settled('free')
      if (isSent) await terms.renew()
      if (terms.shown() !== attempt.seen) {
        showTipsModel(termsChanged)
        return settled('declined')
      }
      return payType === 1 ? settled('free') : pay(order, answer.message, payChannels)
    })

  /** Has an order paid that has stood unpaid. */
  const payAgain = (unpaid: Pick<GoodsOrderRow, 'id' | 'orderNum' | 'payChannels' | 'serviceAmbient'>) =>
    once(async () => {
      openAs(unpaid.orderNum)
      const placed = { orderId: unpaid.id, orderNum: unpaid.orderNum }
      open.keep({ token: '', orderToken: '', order: placed })
      if (await hasCome()) return paid()
      return pay(placed, unpaid.serviceAmbient === 'online' ? 'online' : simulated, unpaid.payChannels)
    })

  async function pay(placed: OrderRef, message: string, payChannels: PayChannel): Promise<PaymentEnd | undefined> {
    const { orderNum } = placed
    if (message === simulated) {
      if (!(await isConfirmed('是否模拟支付成功？'))) return settled('declined')
    } else if (payChannels !== 'zfb') {
      if (!toMpWeixin(message, orderNum)) return 'failed'
      leftWith = { orderNum, ended }
      return
    }
    const begun = await withLoading(accepted(callWxXcxOrAlipayOrderPay({ orderNum })))
    // Without parameters the order is settled already.
    const param = message === simulated ? undefined : parsed<PayParam>(begun?.param)
    if (param && !(await payWithAlipay(param))) return settled('failed')
    const isPaid = await withLoading(arrival(orderNum), '支付中', message === simulated)
    if (isPaid) return paid()
    showTipsModel('支付超时')
    return 'unpaid'
  }

  /** Where the page needn't hear of an order: the next tap, which may buy something else, waits until it is settled. */
  let lookingBack: Promise<unknown> = Promise.resolve()
  const store = useStore()
  watch(
    () => store.showOrHide,
    (isBack) => {
      // A tap may have settled it since.
      if (!isBack || leftWith?.ended !== ended || open.get()?.order?.orderNum !== leftWith.orderNum) return
      const outcome = async () => ((await hasCome()) ? paid() : 'unpaid')
      if (checksReturn) once(outcome)
      else lookingBack = lookingBack.then(outcome).catch(failed)
    },
    // Before the page's own `onShow`, which may look for the same order.
    { flush: 'sync' },
  )

  return { buy, payAgain, isPaying }
}

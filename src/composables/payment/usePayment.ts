import { ref, watch } from 'vue'
import { accepted, agreed } from '@/api/accepted'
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
import { backFromHere } from '@/app/navigation'
import { signInFirst } from '@/lib/account/signInFirst'
import { toMpWeixin } from '@/lib/sharing/miniProgram'
import { isConfirmed, showTipsModel, tellFailure, withLoading } from '@/lib/tips'
import { payWithAlipay } from '@/platform/payment'
import { useStore } from '@/store'
import { arrival, payStatus } from '@/lib/payment/arrival'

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
  /** Whether the page shows what the saved order costs. If not, it isn't paid from here. */
  isSeen?(): boolean
}

export interface Host {
  /**
   * Called once for each purchase; after an `unpaid` return from the mini program, again at the next one.
   * The order is missing if it got no further than the attempt to place one.
   */
  ended(how: PaymentEnd, order?: OrderRef | null): void
  /** Whether to ask for the outcome when the user comes back from the mini program. */
  checksReturn?: boolean
}

/** The one way to pay. Purchases differ in their token, the call that saves the order, and what `ended` does. */
export function usePayment({ ended, checksReturn = true }: Host) {
  const isPaying = ref(false)
  let leavePage = () => {}
  /** Of the latest purchase, once it is placed. */
  let order: OrderRef | null | undefined

  /** Taps while a purchase is under way do nothing. One that goes on in the mini program has no end yet. */
  async function once(purchase: () => Promise<PaymentEnd | undefined>) {
    if (isPaying.value) return
    isPaying.value = true
    leavePage = backFromHere()
    order = undefined
    const how = await purchase().catch((failure): PaymentEnd => {
      tellFailure(failure)
      return 'failed'
    })
    isPaying.value = false
    if (how) ended(how, order)
  }

  const buy = ({ token, payChannels = 'xcx', payType = 0, question, save, isSeen }: Checkout) =>
    once(async () => {
      if (signInFirst()) return 'failed'
      if (token === '') {
        showTipsModel('没有令牌，请刷新页面')
        return 'failed'
      }
      if (question && !(await isConfirmed(question))) return 'declined'
      const orderToken = typeof token === 'number' ? await accepted(getOrderToken({ type: token })) : (token ?? '')
      const answer = await withLoading(save({ orderToken, payChannels }))
      const saved = agreed(answer)
      order = typeof saved === 'string' ? { orderId: 0, orderNum: saved } : saved
      if (isSeen && !isSeen()) return 'declined'
      return payType === 1 || !order?.orderNum ? 'free' : pay(order, answer.message, payChannels)
    })

  /** Has an order paid that has stood unpaid. */
  const payAgain = (unpaid: Pick<GoodsOrderRow, 'id' | 'orderNum' | 'payChannels' | 'serviceAmbient'>) =>
    once(async () => {
      order = { orderId: unpaid.id, orderNum: unpaid.orderNum }
      return pay(order, unpaid.serviceAmbient === 'online' ? 'online' : simulated, unpaid.payChannels)
    })

  async function pay(placed: OrderRef, message: string, payChannels: PayChannel): Promise<PaymentEnd | undefined> {
    const { orderNum } = placed
    if (message === simulated) {
      if (!(await isConfirmed('是否模拟支付成功？'))) return 'declined'
    } else if (payChannels !== 'zfb') {
      if (!toMpWeixin(message, orderNum)) return 'failed'
      leftWith = placed
      return
    }
    const { param } = await withLoading(accepted(callWxXcxOrAlipayOrderPay({ orderNum })))
    if (message !== simulated && !(await payWithAlipay(JSON.parse(param) as PayParam))) return 'failed'
    const isPaid = await withLoading(arrival(orderNum), '支付中', message === simulated)
    showTipsModel(isPaid ? '支付成功' : '支付超时')
    return isPaid ? 'paid' : 'unpaid'
  }

  /** The order that the user has left the app to pay, until it is paid. */
  let leftWith: OrderRef | undefined
  const store = useStore()
  watch(
    () => store.showOrHide,
    async (isBack) => {
      const asked = leftWith
      if (!isBack || !asked || !checksReturn) return
      const { isPaid } = await payStatus(asked.orderNum)
      // An earlier return has settled it, or the user has left with another one.
      if (leftWith !== asked) return
      if (isPaid) {
        leftWith = undefined
        showTipsModel('支付成功')
      }
      ended(isPaid ? 'paid' : 'unpaid', asked)
    },
  )

  return {
    buy,
    payAgain,
    isPaying,
    /** Goes back from the page where the purchase began, unless the user has left it already. */
    leave: () => leavePage(),
  }
}

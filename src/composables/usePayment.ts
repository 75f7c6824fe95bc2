import { ref, watch } from 'vue'
import { accepted, agreed } from '@/api/accepted'
import { callWxXcxOrAlipayOrderPay, getOrderPayStatus, getOrderToken } from '@/api/order-service'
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
import { backFromHere } from '@/app/pages'
import { toMpWeixin } from '@/lib/miniProgram'
import { showTipsModel, tellFailure, withLoading } from '@/lib/tips'
import { payWithAlipay } from '@/platform/payment'
import { useStore } from '@/store'

/** What a saved order's message says where payments are only simulated. */
const simulated = '测试服支付'
const patience = 20

/**
 * `free`: the order stands and nothing is due now; `declined`: the user didn't want the simulation; `failed`: refused
 * on the way; `unpaid`: no money has come.
 */
export type PaymentEnd = 'paid' | 'free' | 'declined' | 'failed' | 'unpaid'

interface Checkout {
  /** Fetched by its type, or handed over by the record that is bought. Some orders need none. */
  token?: OrderTokenType | string
  /** Alipay is paid in the app, everything else in the mini program. */
  payChannels?: Purchase['payChannels']
  /** 1: on delivery, so that nothing is due now. */
  payType?: PayType
  /** Answers the order, or its bare number, which is missing when nothing is due. */
  save(order: Purchase): Promise<ApiResponse<OrderRef | string | null>>
}

interface Host {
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

  /** Taps while a purchase is under way do nothing. */
  async function once(purchase: () => Promise<void>) {
    if (isPaying.value) return
    isPaying.value = true
    leavePage = backFromHere()
    await purchase().finally(() => (isPaying.value = false))
  }

  const buy = ({ token, payChannels = 'xcx', payType = 0, save }: Checkout) =>
    once(async () => {
      if (token === '') {
        showTipsModel('没有令牌，请刷新页面')
        return ended('failed')
      }
      try {
        const orderToken = typeof token === 'number' ? await accepted(getOrderToken({ type: token })) : (token ?? '')
        const answer = await withLoading(save({ orderToken, payChannels }))
        const saved = agreed(answer)
        const order = typeof saved === 'string' ? { orderId: 0, orderNum: saved } : saved
        if (payType === 1 || !order?.orderNum) return ended('free', order)
        await pay(order, answer.message, payChannels)
      } catch (failure) {
        tellFailure(failure)
        ended('failed')
      }
    })

  /** Has an order paid that has stood unpaid. */
  const payAgain = ({
    id,
    orderNum,
    payChannels,
    serviceAmbient,
  }: Pick<GoodsOrderRow, 'id' | 'orderNum' | 'payChannels' | 'serviceAmbient'>) =>
    once(() => pay({ orderId: id, orderNum }, serviceAmbient === 'online' ? 'online' : simulated, payChannels))

  async function pay(order: OrderRef, message: string, payChannels: PayChannel) {
    if (message === simulated) {
      const { confirm } = await uni.showModal({ content: '是否模拟支付成功？' })
      if (!confirm) return ended('declined', order)
    } else if (payChannels !== 'zfb') {
      if (toMpWeixin(message, order.orderNum, 'appPay')) leftWith = order
      else ended('failed', order)
      return
    }
    try {
      const { param } = await withLoading(accepted(callWxXcxOrAlipayOrderPay({ orderNum: order.orderNum })))
      if (message !== simulated && !(await payWithAlipay(JSON.parse(param) as PayParam))) {
        return ended('failed', order)
      }
    } catch (failure) {
      tellFailure(failure)
      return ended('failed', order)
    }
    uni.showLoading({ title: '支付中', mask: message === simulated })
    const { isPaid, reason } = await arrival(order.orderNum)
    uni.hideLoading()
    showTipsModel(isPaid ? '支付成功' : reason || '支付超时')
    ended(isPaid ? 'paid' : 'unpaid', order)
  }

  /** The order that the user has left the app to pay, until it is paid. */
  let leftWith: OrderRef | undefined
  const store = useStore()
  watch(
    () => store.showOrHide,
    async (isBack) => {
      const order = leftWith
      if (!isBack || !order || !checksReturn) return
      const { isPaid } = await status(order.orderNum)
      // An earlier return has settled it, or the user has left with another one.
      if (leftWith !== order) return
      if (isPaid) {
        leftWith = undefined
        showTipsModel('支付成功')
      }
      ended(isPaid ? 'paid' : 'unpaid', order)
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

/** `isOver`: there is no use in asking again. */
async function status(orderNum: string) {
  try {
    const { code, message } = await getOrderPayStatus({ orderNum })
    // Without a login the answer will never be another one.
    return { isPaid: code === 0, isOver: [0, 1005, 1007].includes(code), reason: message }
  } catch (lost) {
    return { isPaid: false, isOver: false, reason: (lost as { message: string }).message }
  }
}

/** Asks every second, without waiting for the last answer, until one settles it or the patience is at its end. */
function arrival(orderNum: string) {
  return new Promise<Awaited<ReturnType<typeof status>>>((resolve) => {
    let asked = 0
    let unpaid = 0
    const timer = setInterval(async () => {
      if (++asked === patience) clearInterval(timer)
      const answer = await status(orderNum)
      if (!answer.isOver && ++unpaid < patience) return
      clearInterval(timer)
      resolve(answer)
    }, 1000)
  })
}

import { ref, watch } from 'vue'
import { accepted, agreed } from '@/api/accepted'
import { callWxXcxOrAlipayOrderPay, getOrderPayStatus, getOrderToken } from '@/api/order-service'
import type { OrderRef, OrderTokenType, PayChannel, PayParam } from '@/api/records/order'
import type { ApiResponse } from '@/api/service'
import { toMpWeixin } from '@/lib/miniProgram'
import { showTipsModel, tellFailure } from '@/lib/tips'
import { requestPayment } from '@/platform/payment'
import { useStore } from '@/store'

/** What a saved order's message says where payments are only simulated. */
const simulated = '测试服支付'
const patience = 20

/** `declined`: the user didn't want the simulation; `failed`: refused on the way; `unpaid`: no money has come. */
export type PaymentEnd = 'paid' | 'declined' | 'failed' | 'unpaid'

export interface Purchase {
  /** Fetched by its type, or handed over by the record that is bought. */
  token: OrderTokenType | string
  save(orderToken: string): Promise<ApiResponse<OrderRef>>
  /** Alipay is paid in the app, everything else in the mini program. */
  payChannels: PayChannel
}

interface Host {
  /** Called once for each purchase. The order is missing if it got no further than the attempt to place one. */
  ended(how: PaymentEnd, order?: OrderRef): void
  /** Whether to ask for the outcome when the user comes back from the mini program. */
  checksReturn?: boolean
}

/** The one way to pay. Purchases differ in their token, the call that saves the order, and what `ended` does. */
export function usePayment({ ended, checksReturn = true }: Host) {
  const isOrdering = ref(false)

  /** Places an order and has it paid. Until the order stands, further taps do nothing. */
  async function buy({ token, save, payChannels }: Purchase) {
    if (isOrdering.value) return
    if (token === '') {
      showTipsModel('没有令牌，请刷新页面')
      return ended('failed')
    }
    isOrdering.value = true
    try {
      const orderToken = typeof token === 'number' ? await accepted(getOrderToken({ type: token })) : token
      const answer = await save(orderToken)
      pay(agreed(answer), answer.message, payChannels)
    } catch (failure) {
      tellFailure(failure)
      ended('failed')
    } finally {
      isOrdering.value = false
    }
  }

  /** Has an order paid that stands already. `message` is what its saving answered. */
  async function pay(order: OrderRef, message: string, payChannels: PayChannel) {
    if (message === simulated) {
      const { confirm } = await uni.showModal({ content: '是否模拟支付成功？' })
      if (!confirm) return ended('declined', order)
    } else if (payChannels !== 'zfb') {
      leftWith = order
      return toMpWeixin(message, order.orderNum, 'appPay')
    }
    try {
      uni.showLoading({ title: '' })
      const { param } = await accepted(callWxXcxOrAlipayOrderPay(order)).finally(uni.hideLoading)
      if (message !== simulated && !(await requestPayment('alipay', JSON.parse(param) as PayParam))) {
        return ended('failed', order)
      }
    } catch (failure) {
      tellFailure(failure)
      return ended('failed', order)
    }
    uni.showLoading({ title: '支付中', mask: message === simulated })
    const { isPaid, message: reason } = await arrival(order.orderNum)
    uni.hideLoading()
    showTipsModel(isPaid ? '支付成功' : reason || '支付超时')
    ended(isPaid ? 'paid' : 'unpaid', order)
  }

  /** The order that the user has left the app to pay. */
  let leftWith: OrderRef | undefined
  const store = useStore()
  watch(
    () => store.showOrHide,
    async (isBack) => {
      const order = leftWith
      if (!isBack || !order || !checksReturn) return
      leftWith = undefined
      const { isPaid } = await status(order.orderNum)
      if (isPaid) showTipsModel('支付成功')
      ended(isPaid ? 'paid' : 'unpaid', order)
    },
  )

  return { buy, pay, isOrdering }
}

const status = (orderNum: string) =>
  getOrderPayStatus({ orderNum }).then(
    ({ code, message }) => ({ isPaid: code === 0, message }),
    ({ message }: { message: string }) => ({ isPaid: false, message }),
  )

/** Asks every second, without waiting for the last answer, until one says paid or the patience is at its end. */
function arrival(orderNum: string) {
  return new Promise<{ isPaid: boolean; message: string }>((resolve) => {
    let asked = 0
    let unpaid = 0
    const timer = setInterval(async () => {
      if (++asked === patience) clearInterval(timer)
      const answer = await status(orderNum)
      if (!answer.isPaid && ++unpaid < patience) return
      clearInterval(timer)
      resolve(answer)
    }, 1000)
  })
}

import { onLoad, onShow } from '@dcloudio/uni-app'
import { computed, reactive, ref, shallowRef } from 'vue'
import { accepted } from '@/api/accepted'
import { getShippingAddressList } from '@/api/order-service'
import type { OrderRef, OrderTokenType, Purchase, ShippingAddress } from '@/api/records/order'
import type { ApiResponse } from '@/api/service'
import { opensWith } from '@/composables/opensWith'
import { useAction } from '@/composables/useAction'
import { useKeptForm } from '@/composables/useKeptForm'
import { signInFirst } from '@/lib/account/signInFirst'
import { priceText, toCents, type Cents, type Yuan } from '@/lib/money'
import { parsed } from '@/lib/outside'
import { showTipsModel } from '@/lib/tips'
import { useMe } from '@/store/me'
import { usePayment, type Checkout, type Host } from './usePayment'
import { termsChanged } from './useSeenTerms'

/** One variant of goods, as the page where it was chosen hands it over. */
interface Chosen {
  /** Once for each order. */
  frankingPrice: Yuan
  /** Unknown where only one piece can be had. */
  stock?: number
}

interface Sale<Goods> extends Pick<Host, 'ended'> {
  priceOf(goods: Goods): Cents
  /** The same variant as it is offered now. */
  renewed(goods: Goods): Promise<Goods>
  /** What the page promises besides. */
  promised?(goods: Goods): unknown
}

interface Order extends Pick<Checkout, 'payType' | 'question'> {
  save(order: Purchase & { expressId: number }): Promise<ApiResponse<OrderRef>>
}

/** The page on which goods are ordered. Nobody orders at a price, to an address or from a stock that isn't so any more. */
export function useCheckout<Goods extends Chosen>(type: OrderTokenType, sale: Sale<Goods>) {
  opensWith('params')
  const goods = shallowRef<Goods>()
  onLoad(({ params = '' } = {}) => (goods.value = parsed<Goods>(params)))

  const num = ref(1)
  const price = computed(() => sale.priceOf(goods.value!))
  const total = computed(() => priceText(price.value * num.value + toCents(goods.value!.frankingPrice)))

  const address = ref<ShippingAddress>()
  /** The chosen one as it is by now; without one, the buyer's usual one. */
  async function renewAddress() {
    const all = await accepted(getShippingAddressList())
    const usual = all.filter(({ isDefault }) => isDefault === 1).pop()
    address.value = all.find(({ id }) => id === address.value?.id) ?? usual
  }
  const me = useMe()
  const hasLookedUp = ref(false)
  // Back from the addresses, whatever was done there.
  onShow(async () => {
    if (!me.isGuest) await renewAddress().catch(() => {})
    hasLookedUp.value = true
  })
  // After a reload, too, an order goes where its buyer has chosen.
  const message = ref('')
  const choices = reactive({ num, address, message })
  useKeptForm(() => (hasLookedUp.value ? choices : undefined))

  async function renew() {
    const [fresh] = await Promise.all([sale.renewed(goods.value!), renewAddress()])
    goods.value = fresh
    num.value = Math.max(1, Math.min(num.value, fresh.stock ?? 1))
  }
  const shown = () =>
    JSON.stringify([
      total.value,
      goods.value!.stock === 0,
      { ...address.value, isDefault: 0 },
      sale.promised?.(goods.value!),
    ])
  const { buy, isPaying } = usePayment({ ended: sale.ended, terms: { shown, renew } })

  /** The address may be on its way still, or its answer got lost: whoever has one sees it before they order. */
  const awaitAddress = useAction(async () => {
    await renew()
    showTipsModel(address.value ? termsChanged : '请选择收货地址')
  })

  function order({ save, ...checkout }: Order) {
    if (signInFirst()) return
    if (!address.value) return awaitAddress.run()
    const { id: expressId } = address.value
    buy({ ...checkout, token: type, save: (purchase) => save({ ...purchase, expressId }) })
  }

  return { goods, num, price, total, address, message, order, isPaying }
}

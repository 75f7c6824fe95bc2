/*
 * Keeps a shop's record, its recommended goods and its goods list together for one shop id. show
 * sets the id and loads all three; refreshGoods reloads the goods without the shop's record.
 */
import { ref } from 'vue'
import { getRecommendGoodsList, getShopGoodsList } from '@/api/goods-service'
import type { Id } from '@/api/records/user'
import { getIndexShop } from '@/api/shop-service'
import { useList } from '@/composables/useList'
import { useRecord } from '@/composables/useRecord'
import { useMe } from '@/store/me'

export type ShownShop = ReturnType<typeof useShownShop>

/** A shop with its goods, for the page that it is the home of. */
export function useShownShop() {
  const shopId = ref<Id>('')
  // A function, so that each request takes the shop and user of that moment. The id must therefore
  // be set before anything is refreshed.
  const asked = () => ({ shopId: shopId.value, userId: useMe().id })
  const shop = useRecord(() => getIndexShop(asked()))
  const recommended = useRecord(() => getRecommendGoodsList(asked()))
  const goods = useList((toPage) => getShopGoodsList({ ...asked(), type: 1, toPage }), { key: 'goodsId' })

  function refreshGoods() {
    recommended.refresh()
    goods.refresh()
  }
  function show(id: Id) {
    shopId.value = id
    shop.refresh()
    refreshGoods()
  }
  return { shopId, shop, recommended, goods, refreshGoods, show }
}

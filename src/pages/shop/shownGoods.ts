/*
 * Loads one goods record for a page and derives from it what the page can share. The caller starts
 * it with show; the loaded record then passes through arrived, which decides whether shared is
 * set.
 */
import { ref, shallowRef } from 'vue'
import { getGoodsInfo } from '@/api/goods-service'
import type { Goods } from '@/api/records/goods'
import type { Id } from '@/api/records/user'
import { backIfGone } from '@/composables/goods/backIfGone'
import { useRecord } from '@/composables/useRecord'
import { goodsShare } from '@/lib/goods/goodsShare'
import { secured } from '@/lib/media/secured'
import type { Shareable } from '@/lib/sharing/shareable'
import { useMe } from '@/store/me'

/** The goods that a page is about, and what it shares of them. `arrived` may say that they belong elsewhere. */
export function useShownGoods(arrived: (item: Goods) => boolean = () => true) {
  const goodsId = ref<Id>('')
  const shared = shallowRef<Shareable>()
  const goods = useRecord(
    async () => {
      const answer = await backIfGone(getGoodsInfo({ goodsId: goodsId.value, userId: useMe().id }))
      const { data } = answer
      // The cover address is replaced in a copy of the data, so the page and the share both get
      // the secured one. An answer without data passes unchanged.
      return data ? { ...answer, data: { ...data, coverImage: secured(data.coverImage) } } : answer
    },
    (item) => {
      if (arrived(item)) shared.value = goodsShare(item)
    },
  )
  function show(id: Id) {
    // Has to be set before the refresh, whose loader reads it.
    goodsId.value = id
    return goods.refresh()
  }
  return { goods, shared, show }
}

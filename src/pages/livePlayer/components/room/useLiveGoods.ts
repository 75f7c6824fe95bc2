import { ref } from 'vue'
import type { LiveGoodsItem } from '@/api/records/live'

/** What a live sells, as both rooms know it: in the order in which it came, each once. */
export function useLiveGoods() {
  const goods = ref<LiveGoodsItem[]>([])
  return {
    goods,
    add: (list: LiveGoodsItem[]) =>
      goods.value.push(...list.filter(({ id }) => !goods.value.some((known) => known.id === id))),
    /** The anchor speaks of one at a time. */
    explain: (goodsId: number) => goods.value.forEach((item) => (item.explainStatus = item.id === goodsId ? 1 : 0)),
  }
}

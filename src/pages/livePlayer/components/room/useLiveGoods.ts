import { ref } from 'vue'
import type { LiveGoodsItem } from '@/api/records/live'

/** What a live sells, as both rooms know it: in the order in which it came, each once. */
export function useLiveGoods() {
  const goods = ref<LiveGoodsItem[]>([])
  return {
    goods,
    /** Those that are there already are brought up to date. */
    add(list: LiveGoodsItem[] = []) {
      for (const item of list) {
        const known = goods.value.find(({ id }) => id === item.id)
        if (known) Object.assign(known, item)
        else goods.value.push(item)
      }
    },
    /** The anchor speaks of one at a time. */
    explain: (goodsId: number) => goods.value.forEach((item) => (item.explainStatus = item.id === goodsId ? 1 : 0)),
  }
}

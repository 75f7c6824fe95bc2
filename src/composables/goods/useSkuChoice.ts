import { computed, reactive, ref, watch } from 'vue'
import type { Goods } from '@/api/records/goods'

export type SkuChoice = ReturnType<typeof useSkuChoice>

interface Options {
  /** What a piece costs; in group buys that is the `originalPrice`. */
  price?: 'preferentialPrice' | 'originalPrice'
  /** Stands between the SKU's values in `text`. */
  separator?: ',' | '+'
}

/**
 * The variant of goods that a buyer chooses: one value of each property, the first ones to begin with, and the SKU
 * that they make; there may be none.
 */
export function useSkuChoice(
  goods: () => Pick<Goods, 'skuProperty' | 'goodsInfoSkuListVos'> | undefined,
  { price = 'preferentialPrice', separator = ',' }: Options = {},
) {
  const chosen = ref<number[]>([])
  watch(
    // The same goods may be loaded anew while somebody is choosing.
    () => JSON.stringify(goods()?.skuProperty),
    () => (chosen.value = (goods()?.skuProperty ?? []).map(({ skuPropertyValues: [first] }) => first?.id)),
    { immediate: true, flush: 'sync' },
  )
  const sku = computed(() => {
    const key = chosen.value.join('-')
    const found = key ? goods()?.goodsInfoSkuListVos.filter(({ skuNum }) => skuNum === key) : undefined
    return found?.[found.length - 1]
  })
  return reactive({
    /** The values' ids, in the order of the properties. */
    chosen,
    sku,
    price: computed(() => sku.value?.[price]),
    stock: computed(() => sku.value?.stock ?? 0),
    text: computed(() => sku.value?.sku.join(separator) ?? ''),
    choose: (place: number, valueId: number) => void (chosen.value[place] = valueId),
  })
}

import { getMyShopAllGoods } from '@/api/goods-service'
import type { GoodsOption } from '@/api/records/goods'
import type { Id } from '@/api/records/user'
import { useChoice } from '@/composables/useChoice'
import { useList } from '@/composables/useList'
import { useMe } from '@/store/me'

interface Options {
  /** A tap takes the tick from all others. */
  isSingle?: boolean
  /** What isn't offered any more. */
  without?: () => { id: Id }[]
}

/** What the user's own shop sells, to be ticked in a `GoodsGrid`. `load` gets it, with what was chosen before ticked. */
export function useGoodsChoice({ isSingle, without = () => [] }: Options = {}) {
  const goods = useList<GoodsOption>(async () => {
    const answer = await getMyShopAllGoods({ shopId: useMe().user?.shopId ?? 0 })
    const left = without().map(({ id }) => Number(id))
    const data = answer.data?.filter(({ id }) => !left.includes(id)) ?? []
    return { ...answer, data, totalCount: data.length }
  })
  const choice = useChoice(goods, ({ id }) => id, { isSingle })
  let before: Id[] = []

  return {
    goods,
    choice,
    load(chosen: { id: Id }[] = []) {
      choice.keys = before = chosen.map(({ id }) => Number(id))
      return goods.refresh()
    },
    /** Nobody drops what lies in another shop, or in a list that didn't come, by confirming it. */
    wasTouched: () => choice.keys !== before,
  }
}

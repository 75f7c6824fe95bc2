import type { JournalJoin } from '@/api/records/journal'
import { is } from '../checks'
import type { User } from '../user-service/users'
import { goods, pricesOf } from './goods'

/** The goods that a text links, as `joinTypeJson` names them. */
export const links = is.optional(is.json(is.list(is.record({ objId: is.id }))), [])

/** Those of them that the text's author sells. */
export const soldBy = ({ shopId }: User, linked: { objId: number }[]) =>
  linked
    .map(({ objId }) => objId)
    .filter((id) => {
      const item = goods.get(id)
      return Boolean(shopId && item?.shopId === shopId && item.isOnSale)
    })

/** Nothing for goods that are gone. */
export function linkedGoods(objId: number): JournalJoin[] {
  const linked = goods.get(objId)
  if (!linked) return []
  const { shopId, title, coverImage: cover } = linked
  return [{ objId, shopId, title, cover, ...pricesOf(linked) }]
}

import type { ChatGoods } from '@/api/records/chat'
import type { Id } from '@/api/records/user'
import { useMe } from '@/store/me'
import { openPage } from './navigation'

/** Opens a person's card; one's own is the home tab. */
export function openPerson(userId: Id) {
  if (useMe().is(userId)) openPage('/pages/index/index')
  else openPage('/pages/index/otherIndex', { userId })
}

/** Opens goods as their keeper sees them, or as all others do. */
export function openGoods({ goodsId, shopId }: { goodsId: Id; shopId: Id }) {
  openPage(useMe().owns(shopId) ? '/pages/shop/goodsDetail' : '/pages/shop/otherGoodsDetail', { goodsId })
}

/** Opens the chat with one person, perhaps about goods, which can then be sent with a tap. */
export const openChat = (userId: Id, goodsInfo?: ChatGoods) =>
  openPage('/pages/message/messageRoom', { userId, conversationID: `C2C${userId}`, goodsInfo })

/*
 * Serves a community's chat: reading, sending, deleting and forwarding messages, and showing shop
 * cards. `circleFor` decides in each call whether the user may act in that community. Sending and
 * forwarding share the mute check, and both look for a recent copy before they add a row, sending
 * only where a key came along. A shop card is stored as ids and filled in from the shop and its
 * goods when it is read.
 */
import {
  delCircleMessage,
  getCircleMessageList,
  getMessageShopInfo,
  sendCircleMessage,
  transmitCircleMessage,
} from '@/api/circle-service'
import type { CircleMessage, CircleSenderRole, CircleShopCard } from '@/api/records/circleMessage'
import type { Id } from '@/api/records/user'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { goods } from '../goods-service/goods'
import { page, Refusal } from '../reply'
import { isRecent, readsLike } from '../sentBefore'
import { shops } from '../shop-service/shops'
import type { User } from '../user-service/users'
import { now } from '../world'
import { circleFor, memberIn, type StoredCircle } from './circles'
import { count } from './figures'
import { messages, senderOf } from './messages'

type Message = (typeof messages.rows)[number]

answerUser(getCircleMessageList, ({ circleId, toPage, beforeId }, user) => {
  const circle = circleFor(user, circleId)
  const older = messages.where('circleId', circle.id).filter(({ id }) => !beforeId || id < Number(beforeId))
  // `beforeId` has already cut off the newer messages, so the page number is ignored; counting
  // pages as well would skip messages twice. With beforeId 40 the page starts at the highest id
  // below 40.
  return page(older.reverse(), beforeId ? 1 : toPage, (message) => shown(message, circle))
})

/** The sender's role has codes of its own. */
const roles: CircleSenderRole[] = [0, 1, 0, 2]

function shown(message: Message, circle: StoredCircle): CircleMessage {
  const { id, userId, type, time = 0, createTime } = message
  const { name, face } = senderOf(message)
  // Looked up by member type: the owner's 1 gives 1, an ordinary 2 gives 0, a manager's 3 gives 2.
  // Senders who have left count as 0.
  const role = roles[memberIn(circle, { id: userId })?.type ?? 0]
  const content = type === 5 ? JSON.stringify(shopCard(JSON.parse(message.content).shopId)) : message.content
  const common = { id, userId, face, content, messageCreateTime: createTime }
  if (type === 0) return { ...common, type, name, memberType: role }
  const sender = { userName: name, isManager: role }
  return type === 1 || type === 2 ? { ...common, ...sender, type, time } : { ...common, ...sender, type }
}

function shopCard(shopId: Id): CircleShopCard {
  const shop = shops.get(shopId)
  if (!shop) throw new Refusal('该店铺已关闭')
  const onSale = goods.where('shopId', shop.id).filter(({ isOnSale }) => isOnSale)
  return {
    shopId: shop.id,
    shopName: shop.shopName,
    goodsCover: onSale.slice(0, 6).map(({ coverImage }) => coverImage),
  }
}

const contents = {
  0: is.text('发送内容', 2000),
  1: is.file,
  2: is.video,
  4: is.file,
  5: is.json(is.record({ shopId: is.id })),
}

/** Shop cards pass where people are muted, and nothing where the chat is closed: nobody would see it. */
function refuseIfMuted(circle: StoredCircle, { id }: User, type: Message['type']) {
  const { isMessageStatus, isShutupStatus, ownerId } = circle
  if (isMessageStatus === 1) throw new Refusal('该群已关闭消息区')
  if (isShutupStatus === 1 && type !== 5 && id !== ownerId) throw new Refusal('该群已禁言,无法发言')
}

answerUser(sendCircleMessage, (fields, user) => {
  const { type, key } = checked(fields, {
    type: is.oneOf([0, 1, 2, 4, 5]),
    key: is.optional(is.text('消息编号', 40), undefined),
  })
  const circle = circleFor(user, fields.circleId)
  // A key that comes again from the same user in the same community while the first message is
  // recent returns that message's id. This runs before the mute check, so a repeat still gets its
  // answer if the chat was closed in between.
  const sent =
    key &&
    messages
      .where('key', key)
      .find((known) => known.userId === user.id && known.circleId === circle.id && isRecent(known.createTime))
  if (sent) return sent.id
  const content = contents[type](fields.content)
  refuseIfMuted(circle, user, type)
  // Of the parsed contents only a shop card is an object, so this rule is for cards: the shop must
  // be the sender's own.
  if (typeof content !== 'string' && (!user.shopId || content.shopId !== user.shopId))
    throw new Refusal('请先开通会员或填写店铺信息')
  count('interactionUserNum', circle.id, user.id)
  return messages.add({
    circleId: circle.id,
    userId: user.id,
    type,
    key,
    createTime: now(),
    content: typeof content === 'string' ? content : JSON.stringify({ userId: user.id, ...content }),
    ...((type === 1 || type === 2) && checked(fields, { time: is.whole('时长', 0, 3600) })),
  }).id
})

answerUser(delCircleMessage, ({ circleId, messageId }, user) => {
  const circle = circleFor(user, circleId, 'owner')
  // `messageOf` ties the message to this community; without it an owner could delete from a chat
  // that isn't theirs by sending its message id.
  messages.remove(messageOf(circle, messageId))
})

function messageOf(circle: StoredCircle, messageId: Id) {
  const message = messages.existing(messageId)
  if (message.circleId !== circle.id) throw new Refusal('该消息已被删除')
  return message
}

answerUser(transmitCircleMessage, ({ circleId, messageId }, user) => {
  const target = circleFor(user, circleId)
  const { id: forwardedId, type, content, time, circleId: source } = messages.existing(messageId)
  // Being in the target isn't enough: the user must also have access to the chat that the message
  // comes from.
  circleFor(user, source)
  // What the community itself has told its members holds in no other one.
  if (type === 6 || type === 7) throw new Refusal('该消息无法转发')
  refuseIfMuted(target, user, type)
  const forwarded = { circleId: target.id, userId: user.id, type, content, time, forwardedId }
  // Compared with the user's latest message there, so the same one can be forwarded again once
  // they have sent something else.
  const last = messages
    .where('circleId', target.id)
    .filter(({ userId }) => userId === user.id)
    .at(-1)
  // Whoever gets no answer forwards it once more.
  if (last && isRecent(last.createTime) && readsLike(last, forwarded)) return
  count('interactionUserNum', target.id, user.id)
  messages.add({ ...forwarded, createTime: now() })
})

answerUser(getMessageShopInfo, ({ circleId, shopId }, user) => {
  circleFor(user, circleId)
  return shopCard(shopId)
})

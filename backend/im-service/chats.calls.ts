/*
 * Answers requests about private chats and keeps each user's quick replies. A message is checked
 * here, both its envelope and its content, and then handed to `save`; marks of what was read go to
 * the hub. Quick replies live in a table of this module, and whatever edits, deletes or pins one
 * fetches it through `own` first.
 */
import { getTencentImUserSig } from '@/api/push-service'
import type { ChatContent } from '@/api/records/chat'
import {
  addQuickReplyList,
  delQuickReplyList,
  editQuickReplyList,
  getImUserInfo,
  getImUserList,
  getUserQuickReplyList,
  saveImMessageReply,
  setTopQuickReply,
  setUserMessageRead,
} from '@/api/user-service'
import { decoded } from '@/lib/outside'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal } from '../reply'
import { chatSignatureOf } from '../user-service/sessions'
import { users, type User } from '../user-service/users'
import { now, table } from '../world'
import { read } from './hub'
import { conversationsOf, save } from './messages'

answerUser(getTencentImUserSig, ({ token }) => chatSignatureOf(token))

/** What each kind of message holds. */
const contents = { 0: is.text('消息', 30_000), 1: is.file, 2: is.video, 4: is.file }

answerUser(saveImMessageReply, (fields, user) => {
  const { receiveUserId, messageType, key } = checked(fields, {
    receiveUserId: is.id,
    messageType: is.oneOf([0, 1, 2, 4]),
    key: is.text('消息编号', 40),
  })
  const receiver = users.existing(receiveUserId)
  if (receiver.id === user.id) throw new Refusal('不能给自己发消息')
  // Users who have closed their account can still have a row, but no phone in it.
  if (!receiver.phone) throw new Refusal('该用户已注销')
  const content = decoded(String(fields.content)) ?? ''
  // The announced messageType picks the check for `txt`, while the content names a type of its
  // own. Both must agree, or a text that passed as type 0 could be stored as a picture.
  const { type } = is.json(
    is.record<Pick<ChatContent, 'type' | 'txt'>>({ type: is.oneOf([0, 1, 2, 4]), txt: contents[messageType] }),
  )(content)
  if (type !== messageType) throw new Refusal('消息类型有误')
  // What is stored is the decoded text itself, not the object that was read from it for checking.
  save({ from: user.id, to: receiver.id, key, content })
})

answerUser(getImUserList, ({ toPage }, user) => page(conversationsOf(user.id), toPage, (conversation) => conversation))

// Repeated ids are answered once and unknown ones are left out, so the answer can be shorter than
// the question. Only id, name and face are given away.
answerUser(getImUserInfo, ({ userIds }) =>
  [...new Set(is.joined(is.id, 10_000)(userIds))]
    .flatMap((id) => users.get(id) ?? [])
    .map(({ id: userId, name, face }) => ({ userId, name, face })),
)

answerUser(setUserMessageRead, (fields, user) => {
  const { objUserId, messageId } = checked(fields, { objUserId: is.id, messageId: is.id })
  read(user.id, users.existing(objUserId).id, messageId)
})

const quickReplies = table<{ id: number; userId: number; content: string; topTime: number }>(
  'quickReplies',
  '该快捷消息已删除',
)

const content = { content: is.text('快捷消息', 100) }

function own(user: User, id: number | string) {
  const reply = quickReplies.existing(id)
  // Somebody else's reply gets the same message as a missing one, so the answer doesn't tell that
  // it exists.
  if (reply.userId !== user.id) throw new Refusal('该快捷消息已删除')
  return reply
}

// The reply pinned last comes first. Those never pinned share a topTime of 0 and follow in the
// order they were added.
answerUser(getUserQuickReplyList, (_, user) =>
  quickReplies
    .where('userId', user.id)
    .sort((a, b) => b.topTime - a.topTime || a.id - b.id)
    .map(({ id, content }) => ({ id, content })),
)
answerUser(addQuickReplyList, (fields, user) => {
  const reply = checked(fields, content)
  // Whoever heard no answer adds it once more.
  const isKnown = quickReplies.where('userId', user.id).some(({ content }) => content === reply.content)
  if (!isKnown) quickReplies.add({ ...reply, userId: user.id, topTime: 0 })
})
// Changes only the text, so a pinned reply keeps its place.
answerUser(editQuickReplyList, (fields, user) => {
  Object.assign(own(user, fields.id), checked(fields, content))
})
answerUser(delQuickReplyList, ({ id }, user) => quickReplies.remove(own(user, id)))
answerUser(setTopQuickReply, ({ id }, user) => {
  own(user, id).topTime = now()
})

/*
 * Serves a user's system messages and unread counts, and lets a backstage action send a message to
 * the user with a given phone number. Fetching a list changes the counts that later calls get.
 */
import { getClassNotReadInfo, getUserSystemMessageList } from '@/api/common-service'
import { backstage } from '../backstage'
import { answerUser } from '../call'
import { page } from '../reply'
import { inOrder } from '../sorted'
import { timeAgo } from '../time'
import { existingUser } from '../user-service/users'
import { systemMessages, tellUser, unreadNotices } from './systemMessages'

answerUser(getClassNotReadInfo, (_, user) => ({
  errerNoticeNum: unreadNotices(user.id, 1),
  totalNum: unreadNotices(user.id),
}))

/** No call says that they were read: whoever fetches them has. */
answerUser(getUserSystemMessageList, ({ toPage, classifyId }, user) => {
  // Number lets a class id that arrives as text match the stored number.
  const own = systemMessages.where('userId', user.id).filter((message) => message.classifyId === Number(classifyId))
  // The whole class is marked, not only the page asked for, and messages already read aren't
  // written again.
  own.forEach((message) => message.isRead || (message.isRead = true))
  // `own` is a new array made by filter, so reversing it in place leaves the stored order alone.
  const latestFirst = inOrder(own.reverse(), ({ time }) => -time)
  return page(latestFirst, toPage, ({ id, title, message, businessType, isJump, jumpUrl, time }) => ({
    id,
    title,
    message,
    businessType,
    isJump,
    jumpUrl,
    createTime: timeAgo(time),
  }))
})

backstage(
  'systemMessage',
  '发系统消息',
  { phone: '手机号', title: '标题', message: '内容' },
  ({ phone, title, message }) => void tellUser(existingUser(phone).id, { title, message }),
)

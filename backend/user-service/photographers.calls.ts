/*
 * Answers the calls by which the app lists photographers, shows one's card and opens a chat with
 * one. A photographer's row and the user's record share one id, by which the list and the card
 * join the two. A chat costs points once per pair: a mark keeps who has paid, and later calls find
 * it.
 */
import { getCameramanUserList, isContactCameramanUser, seeCameramanInfo } from '@/api/user-service'
import { answer, answerUser } from '../call'
import { marks } from '../marks'
import { only, page, Refusal } from '../reply'
import { contactsOf } from './cards'
import { photographers } from './photographers'
import { spendPoints } from './points'
import { users } from './users'

answerUser(getCameramanUserList, ({ province, key = '', toPage }) => {
  // An empty key matches every title, and 全国 lifts the limit to one province.
  const found = photographers.rows.filter(
    (photographer) => (province === '全国' || photographer.province === province) && photographer.title.includes(key),
  )
  return page(found, toPage, ({ id, title, province, city, personalSignature }) => ({
    userId: id,
    face: users.existing(id).face,
    title,
    province,
    city,
    personalSignature,
  }))
})

answer(seeCameramanInfo, ({ cameramanUserId }, viewer) => {
  const person = users.existing(photographers.existing(cameramanUserId).id)
  return {
    ...only(person, 'id', 'name', 'face', 'job', 'company', 'cardBackgroundId', 'cardBackgroundUrl', 'vipLevel'),
    ...contactsOf(person, viewer),
    // Nothing of a photographer's card is for sale any more.
    seeStatus: 1,
    orderToken: '',
  }
})

/** In points, for whoever is no member. */
const priceOfChat = 10
/** Who has paid for the chat with a photographer. */
const chats = marks('photographerChats')

answerUser(isContactCameramanUser, ({ cameramanUserId }, user) => {
  const photographer = photographers.existing(cameramanUserId)
  if (photographer.id === user.id) throw new Refusal('不能联系自己')
  if (user.vipLevel || chats.has(photographer, user)) return { deductionIntegral: 0 }
  // Throws if the points don't suffice, so the mark below is set only after payment. With 5 points
  // the call ends here with 6666, and nothing is booked.
  spendPoints(user, priceOfChat, '联系摄影师')
  chats.add(photographer, user)
  return { deductionIntegral: priceOfChat }
})

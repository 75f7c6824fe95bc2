/*
 * Shows a card to a viewer and lets its owner edit it. Both ways of reading leave the contact
 * lines to contactsOf, but they treat a closed card differently: seeUserCard still answers, with
 * the address blanked, while getUserCardInfo refuses. An edit is checked as a whole before it is
 * written to the user.
 */
import type { CardCircle } from '@/api/records/people'
import { editUserCard, getUserCardInfo, seeUserCard } from '@/api/user-service'
import { answer, answerUser } from '../call'
import { checkedChanges, is } from '../checks'
import { circles, facesOf, membersOf } from '../circle-service/circles'
import { demandsOf } from '../circle-service/demands'
import { unreadFrom } from '../im-service/messages'
import { only, Refusal } from '../reply'
import { cardBackgrounds } from './cardBackgrounds'
import { contactsOf, exchangeState, hidden, isClosedTo } from './cards'
import { leaveTrack } from './tracks'
import { finishTasks } from './points'
import { cardLikes, collectedCards, publicRecord, users, type User } from './users'

const noAddress = { address: '', addressDetail: '', imNavigationLongitude: 0, imNavigationLatitude: 0 }

answer(seeUserCard, ({ seeUserId }, viewer) => {
  const owner = users.existing(seeUserId)
  // An account without a phone counts as closed. It is refused before leaveTrack runs for the
  // visit.
  if (!owner.phone) throw new Refusal('该用户已注销')
  leaveTrack(owner, viewer)
  // The order of the spreads matters: contactsOf comes after publicRecord, so its phone, email and
  // signature win where both have them.
  return {
    ...publicRecord(owner),
    ...contactsOf(owner, viewer),
    ...(isClosedTo(owner, viewer)
      ? noAddress
      : only(owner, 'address', 'addressDetail', 'imNavigationLongitude', 'imNavigationLatitude')),
    isPraise: cardLikes.has(owner, viewer),
    isCollection: collectedCards.has(owner, viewer),
    isCardExchangeState: exchangeState(owner, viewer),
    seeUserMessageReadNum: viewer ? unreadFrom(viewer.id, owner.id) : 0,
    cardIndexCircleInfoVo: recommended(owner),
  }
})

/** The community that the owner was the last to show on the card. */
function recommended({ id: userId }: User): CardCircle | undefined {
  // The latest cardHomeTime wins: 200 goes before 100, and a circle without a time counts as 0. If
  // none is shown on the card, circle is undefined and so is the answer.
  const [circle] = circles
    .where('ownerId', userId)
    .filter(({ isCardHome }) => isCardHome)
    .sort((a, b) => (b.cardHomeTime ?? 0) - (a.cardHomeTime ?? 0))
  if (!circle) return
  const { id, title, circleIntroduce } = circle
  const counts = { memberNum: membersOf(circle).length, demandNum: demandsOf(circle).length }
  return { id, title, circleIntroduce, headList: facesOf(circle), ...counts }
}

answer(getUserCardInfo, ({ seeUserId }, viewer) => {
  const owner = users.existing(seeUserId)
  const { name, job, company, otherConnection, address, addressDetail, personalUrl } = owner
  if (isClosedTo(owner, viewer)) throw new Refusal(hidden)
  return {
    name,
    job,
    company,
    otherConnection,
    address,
    addressDetail,
    personalUrl,
    ...contactsOf(owner, viewer),
  }
})

answerUser(editUserCard, (fields, user) => {
  const changes = checkedChanges(fields, {
    name: is.encoded(is.text('姓名', 10)),
    personalSignature: is.encoded(is.text('签名', 100)),
    email: is.text('邮箱', 100),
    personalUrl: is.optional(is.text('URL', 100)),
    company: is.text('公司/学校', 20),
    job: is.text('职位', 8),
    otherConnection: is.text('其他联系方式', 100),
    face: is.file,
    cardBackgroundId: is.id,
    // Not every place on the map has a street.
    address: is.optional(is.text('地址', 200)),
    addressDetail: is.text('地址', 200),
    imNavigationLongitude: is.degrees(180),
    imNavigationLatitude: is.degrees(90),
  })
  // The url is stored beside the id, so both have to change together. Id 16 is fourth in the list
  // and brings the url of cardBg/10.jpg. An unknown id is refused before the user is touched, so
  // no edit is half written.
  if (changes.cardBackgroundId) {
    const background = cardBackgrounds.find(({ id }) => id === changes.cardBackgroundId)
    if (!background) throw new Refusal('没有这个名片背景')
    user.cardBackgroundUrl = background.url
  }
  Object.assign(user, changes)
  // Comes after the assignment, so that the user it gets already holds the new fields.
  finishTasks(user)
})

import type { CardCircle } from '@/api/records/people'
import { seeUserCard } from '@/api/user-service'
import { answer } from '../call'
import { circles, facesOf, membersOf } from '../circle-service/circles'
import { demandsOf } from '../circle-service/demands'
import { unreadFrom } from '../im-service/messages'
import { Refusal } from '../reply'
import { contactsOf, exchangeState } from './cards'
import { cardLikes, collectedCards } from './relations'
import { leaveTrack } from './tracks'
import { ownRecord, users, type User } from './users'

answer(seeUserCard, ({ seeUserId }, viewer) => {
  const owner = users.existing(seeUserId)
  if (!owner.phone) throw new Refusal('该用户已注销', 2)
  leaveTrack(owner, viewer)
  const { registerState, vipExpireLevel, personalUrl, otherConnection, isMobileNetworkPlay, logViewRange, ...card } =
    ownRecord(owner)
  return {
    ...card,
    ...contactsOf(owner, viewer),
    isPraise: cardLikes.has(owner, viewer),
    isCollection: collectedCards.has(owner, viewer),
    isCardExchangeState: exchangeState(owner, viewer),
    seeUserMessageReadNum: viewer ? unreadFrom(viewer.id, owner.id) : 0,
    cardIndexCircleInfoVo: recommended(owner),
  }
})

/** The community that the owner was the last to show on the card. */
function recommended({ id: userId }: User): CardCircle | undefined {
  const [circle] = circles.rows
    .filter(({ ownerId, isCardHome }) => ownerId === userId && isCardHome)
    .sort((a, b) => (b.cardHomeTime ?? 0) - (a.cardHomeTime ?? 0))
  if (!circle) return
  const { id, title, circleIntroduce } = circle
  const counts = { memberNum: membersOf(circle).length, demandNum: demandsOf(circle).length }
  return { id, title, circleIntroduce, headList: facesOf(circle), ...counts }
}

/*
 * Answers the calls about a community's demands: reading, posting, praising, commenting, deleting
 * and putting on top. Single demands and their comments are open to guests, so their viewer may be
 * undefined; the list and whatever changes something need a signed-in user. Posting checks the
 * fields, then membership, then the community's settings, and takes points just before it
 * publishes. Praise and new comments pass through `demandFor`, which turns outsiders away and
 * counts the user for the day. `ofOwner` gives the owner's switches one shared check and lets each
 * make a single change to the stored row.
 */
import {
  addCircleDemand,
  addDemandComment,
  broadcastTopicToOfficial,
  canceDemandJoinOvert,
  cancelDemandFixedTop,
  cancelTopDemand,
  delDemand,
  delDemandComment,
  editPraiseDemand,
  editPraiseDemandComment,
  getCircleDemandInfo,
  getCircleDemandList,
  getDemandCommentList,
  getDemandCommentReplie,
  setDemandFixedTop,
  setDemandJoinOvert,
  setTopDemand,
} from '@/api/circle-service'
import type { Id } from '@/api/records/user'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { links, soldBy } from '../goods-service/linkedGoods'
import { pendingNotice, shownNotice } from '../live-service/notices'
import { page, Refusal, Reply } from '../reply'
import { isSentBefore } from '../sentBefore'
import { spendPoints } from '../user-service/points'
import type { User } from '../user-service/users'
import { now } from '../world'
import { circleFor, memberIn, tellOf } from './circles'
import {
  countNew,
  demandComments,
  demandPraises,
  demandReview,
  demands,
  demandsOf,
  removeDemand,
  shownDemand,
} from './demands'
import { count } from './figures'

answerUser(getCircleDemandList, ({ circleId, toPage }, user) => {
  const circle = circleFor(user, circleId)
  const { data, extra } = page(demandsOf(circle), toPage, (demand) => shownDemand(demand, user))
  const notice = pendingNotice(circle)
  return new Reply({ circleDemandList: data, liveNotice: notice ? shownNotice(notice, user) : null }, extra)
})

// The lookup goes through the review and takes the viewer along, because a demand that is held
// back is found for its author alone.
answer(getCircleDemandInfo, ({ demandId }, viewer) => shownDemand(demandReview.existing(demandId, viewer), viewer))

const price = 10

answerUser(addCircleDemand, (fields, user) => {
  const { title, content, imgs, joinTypeJson } = checked(fields, {
    title: is.words('标题', 20),
    content: is.encoded(is.words('需求内容', 2000)),
    imgs: is.optional(is.joined(is.file, 6), []),
    joinTypeJson: links,
  })
  const circle = circleFor(user, fields.circleId)
  // The assertion holds because `circleFor` has already refused whoever is no member. Type 2 is a
  // plain member; the others post free of charge.
  const isPlainMember = memberIn(circle, user)!.type === 2
  if (isPlainMember && circle.isDisableDemand) throw new Refusal('群主已禁止发布需求')
  // Unlike the switch above, which stops plain members alone, this one stops managers and the
  // owner as well.
  if (circle.isDemandStatus) throw new Refusal('该群已关闭圈子区')
  const integral = isPlainMember ? price : 0
  const goodsIds = soldBy(user, joinTypeJson)
  const demand = { circleId: circle.id, userId: user.id, title, content, images: imgs, goodsIds }
  // Demands still waiting for review belong here too, or sending one of them again would cost
  // points a second time.
  const own = [...demands.where('userId', user.id), ...demandReview.waitingOf(user)]
  // A repeat gets the same answer as the first sending, so a client that lost the reply still
  // learns the price, yet nothing is charged or stored.
  if (isSentBefore(own, demand)) return { integral }
  // This has to come before publishing: it refuses when the points don't suffice, and then no
  // demand is left behind unpaid.
  spendPoints(user, integral, '发布需求')
  countNew(demandReview.publish({ ...demand, time: now() }))
  return { integral }
})

answerUser(editPraiseDemand, ({ demandId, type }, user) => {
  demandPraises.edit(demandFor(user, demandId), user, { type })
})

/** Everybody may read a demand, but only members join in. */
function demandFor(user: User, demandId: Id) {
  const demand = demands.existing(demandId)
  circleFor(user, demand.circleId)
  // `count` keeps ids apart, so somebody who praises and comments five times on one day is still
  // one person in the figure.
  count('interactionUserNum', demand.circleId, user.id)
  return demand
}

answer(getDemandCommentList, ({ demandId, toPage }, viewer) =>
  demandComments.list(demands.existing(demandId), toPage, viewer),
)

answer(getDemandCommentReplie, ({ demandId, demandCommentId, toPage }, viewer) => {
  const { comment, replies } = demandComments.replies(demands.existing(demandId), demandCommentId, toPage, viewer)
  return new Reply({ circleDemandCommentListVo: comment, demandCommentReplies: replies.data }, replies.extra)
})

answerUser(addDemandComment, ({ demandId, content, demandCommentId: commentId, callUserId }, user) =>
  demandComments.write(demandFor(user, demandId), user, { content: asTyped(content), commentId, callUserId }),
)

/** Some pages send their texts encoded, others plain. */
function asTyped(text: string) {
  try {
    const plain = decodeURI(text)
    // Only a text that encodes back to exactly what came in was encoded. "打八折 50%25" decodes to
    // "打八折 50%", but encoding that also escapes the Chinese letters, so the two differ and the
    // text stays as typed.
    return encodeURI(plain) === text ? plain : text
  } catch {
    // A stray percent sign, as in "100% 手工", makes `decodeURI` throw, which means that the text
    // was plain.
    return text
  }
}

answerUser(delDemandComment, ({ demandCommentId }, user) => demandComments.delete(demandCommentId, user))

answerUser(editPraiseDemandComment, (fields, user) => {
  // The call names just the comment, so the demand, and with it the community to check, comes from
  // the comment's `aboutId`.
  demandFor(user, demandComments.existing(fields.demandCommentId).aboutId)
  demandComments.like(fields.demandCommentId, user, fields)
})

answerUser(delDemand, ({ demandId }, user) => {
  const demand = demands.existing(demandId)
  // Authors delete their own demands without a look at their membership. Anybody else has to be
  // the owner, and the author is then told.
  if (demand.userId !== user.id) {
    const circle = circleFor(user, demand.circleId, 'owner')
    tellOf(circle, demand.userId, `您在“${circle.title}”发布的“${demand.title}”已被群主删除`)
  }
  removeDemand(demand)
})

type Demand = (typeof demands.rows)[number]

/** What the owner does with a demand of the community. */
const ofOwner = (call: typeof setTopDemand, change: (demand: Demand) => void) =>
  answerUser(call, ({ demandId }, user) => {
    const demand = demands.existing(demandId)
    circleFor(user, demand.circleId, 'owner')
    change(demand)
  })

// A time rather than a flag, since `demandsOf` sorts by it: putting a demand on top again moves it
// before the others there, and 0 takes it off.
ofOwner(setTopDemand, (demand) => (demand.topTime = now()))
ofOwner(cancelTopDemand, (demand) => (demand.topTime = 0))
ofOwner(setDemandFixedTop, (demand) => (demand.fixedTopTime = now()))
ofOwner(cancelDemandFixedTop, (demand) => (demand.fixedTopTime = 0))
ofOwner(setDemandJoinOvert, (demand) => (demand.isOvert = true))
ofOwner(canceDemandJoinOvert, (demand) => (demand.isOvert = false))

answerUser(broadcastTopicToOfficial, ({ demandId }, user) => {
  circleFor(user, demands.existing(demandId).circleId, 'owner')
  if (user.vipLevel < 3) throw new Refusal('成为钻石会员即可使用社群广播')
})

import {
  broadcastTopicToOfficial,
  canceDemandJoinOvert,
  cancelDemandFixedTop,
  cancelTopDemand,
  delDemand,
  editPraiseDemand,
  getCircleDemandInfo,
  getCircleDemandList,
  setDemandFixedTop,
  setDemandJoinOvert,
  setTopDemand,
} from '@/api/circle-service'
import { answer, answerUser } from '../call'
import { pendingNotice, shownNotice } from '../live-service/notices'
import { page, Refusal, Reply } from '../reply'
import { now } from '../world'
import { circleFor } from './circles'
import { demandPraises, demands, demandsOf, shownDemand } from './demands'
import { count } from './figures'

answerUser(getCircleDemandList, ({ circleId, toPage }, user) => {
  const circle = circleFor(user, circleId)
  const { data, extra } = page(demandsOf(circle), toPage, (demand) => shownDemand(demand, user))
  const notice = pendingNotice(circle)
  return new Reply({ circleDemandList: data, liveNotice: notice ? shownNotice(notice, user) : null }, extra)
})

answer(getCircleDemandInfo, ({ demandId }, viewer) => shownDemand(demands.existing(demandId), viewer))

answerUser(editPraiseDemand, ({ demandId, type }, user) => {
  const demand = demands.existing(demandId)
  circleFor(user, demand.circleId)
  demandPraises.edit(demand, user, { type })
  count('interactionUserNum', demand.circleId, user.id)
})

answerUser(delDemand, ({ demandId }, user) => {
  const demand = demands.existing(demandId)
  if (demand.userId !== user.id) circleFor(user, demand.circleId, 'owner')
  demands.remove(demand)
})

type Demand = (typeof demands.rows)[number]

/** What the owner does with a demand of the community. */
const ofOwner = (call: typeof setTopDemand, change: (demand: Demand) => void) =>
  answerUser(call, ({ demandId }, user) => {
    const demand = demands.existing(demandId)
    circleFor(user, demand.circleId, 'owner')
    change(demand)
  })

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

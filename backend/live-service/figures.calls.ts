/*
 * Answers requests for the figures of a live, running or over, with a different gate for each
 * audience: its anchor, the owner of its community, and those whom circleFor lets in.
 */
import { getAnchorEndLiveStatistics, getLiveStatisticsData, memberGetLiveStatisticsData } from '@/api/live-service'
import { answerUser } from '../call'
import { circleFor } from '../circle-service/circles'
import { durationOf, figuresOf, rankingOf } from './figures'
import { liveOf, lives, type StoredLive } from './lives'

answerUser(getAnchorEndLiveStatistics, ({ liveId }, user) => {
  const live = liveOf(user, lives.existing(liveId))
  return { time: durationOf(live), ...figuresOf(live), inviteJoinCircleRankingList: rankingOf(live) }
})

/**
 * What owners and members both see. Sales and audience stay out; only the owner's answer adds
 * them, as liveSettlement.
 */
const shown = (live: StoredLive) => ({
  title: live.title,
  liveDuration: durationOf(live),
  inviteJoinCircleRankingList: rankingOf(live),
})

answerUser(getLiveStatisticsData, ({ liveId }, user) => {
  const live = lives.existing(liveId)
  circleFor(user, live.circleId, 'owner')
  return { ...shown(live), liveSettlement: figuresOf(live) }
})

answerUser(memberGetLiveStatisticsData, ({ liveId }, user) => {
  const live = lives.existing(liveId)
  circleFor(user, live.circleId)
  return shown(live)
})

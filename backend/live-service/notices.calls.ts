/*
 * Answers the calls around announced lives: an owner announces one or takes it back, users look at
 * it and book it, and an anchor on air passes the next one on to the viewers. The handlers check
 * what the caller may do and in which state the notice is, then leave the change to `announce`,
 * `callOff`, `subscriptions` or `announceNext`. Status 0 is the gate: a notice can be booked or
 * sent into a live only while it has it.
 */
import {
  anchorGetLiveNoticeLast,
  createLiveNotice,
  getLiveNoticeInfo,
  getLiveVideotapeList,
  revokeLiveNotice,
  sendNoticeToLive,
  subscribeLiveNotice,
} from '@/api/live-service'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { circleFor } from '../circle-service/circles'
import { page, Refusal, Reply } from '../reply'
import { dateTime } from '../time'
import { now } from '../world'
import { conditionsOf } from './conditions'
import { liveOf, lives, runningLive } from './lives'
import { announce, callOff, notices, pendingNotice, shownNotice, subscriptions } from './notices'
import { announceNext } from './steering'

answerUser(getLiveVideotapeList, ({ circleId, toPage }, user) => {
  const circle = circleFor(user, circleId)
  // `endTime` is 0 while a live runs, so this list holds ended ones only.
  const past = lives
    .where('circleId', circle.id)
    .filter(({ endTime }) => endTime)
    .reverse()
  const { data: liveList, extra } = page(past, toPage, ({ id, title, cover, createTime }) => ({
    id,
    title,
    cover,
    createTime: dateTime(createTime),
  }))
  const notice = pendingNotice(circle)
  return new Reply({ liveList, liveNotice: notice ? shownNotice(notice, user) : null }, extra)
})

answerUser(createLiveNotice, (fields, user) => {
  const { circleId, ...told } = checked(fields, {
    circleId: is.id,
    startTime: is.time('开播时间'),
    title: is.text('预约的主题内容', 60),
  })
  const circle = circleFor(user, circleId, 'owner')
  const pending = pendingNotice(circle)
  // The answer was lost, and the owner tries again.
  if (pending?.title === told.title && pending.startTime === told.startTime) return pending.id
  if (pending) throw new Refusal('开播前，你只能创建一个直播预告')
  // These two tests come after the search for a pending notice, so a repeated request still gets
  // its id if the start time has passed meanwhile.
  if (!conditionsOf(user).liveStatus) throw new Refusal('请先完成开通要求才能创建直播预告')
  if (told.startTime <= now()) throw new Refusal('开播时间已过，请重新选择')
  return announce({ ...told, circleId: circle.id, anchorUserId: user.id }).id
})

answer(getLiveNoticeInfo, ({ id }, viewer) => shownNotice(notices.existing(id), viewer))

answerUser(subscribeLiveNotice, ({ id }, user) => {
  const notice = notices.existing(id)
  if (notice.status !== 0) throw new Refusal('该直播预告已失效')
  subscriptions.add(notice, user)
  return new Reply(undefined, { message: '预约成功' })
})

answerUser(revokeLiveNotice, ({ id }, user) => {
  const notice = notices.existing(id)
  circleFor(user, notice.circleId, 'owner')
  if (notice.status === 1 || notice.status === 2) throw new Refusal('直播已开始，无法撤销')
  // A notice with status 3 passes both tests untouched: the answer is a success, and the bookers
  // aren't told twice.
  if (notice.status === 0) callOff(notice)
})

/** What is announced for the community in which the anchor is live. */
answerUser(anchorGetLiveNoticeLast, (_, user) => {
  const live = lives.where('anchorUserId', user.id).find(({ endTime }) => !endTime)
  // `pendingNotice` reads nothing but the id, so the circle itself needn't be looked up.
  const notice = live && pendingNotice({ id: live.circleId })
  return notice ? shownNotice(notice, user) : null
})

answerUser(sendNoticeToLive, ({ liveId, liveNoticeId }, user) => {
  const live = liveOf(user, runningLive(liveId))
  const notice = notices.existing(liveNoticeId)
  // The circle is compared, too, or viewers would hear of a live in some other community.
  if (notice.status !== 0 || notice.circleId !== live.circleId) throw new Refusal('该直播预告已失效')
  announceNext(live, notice)
})

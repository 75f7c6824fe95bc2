import { getLiveVideotapeList, revokeLiveNotice, subscribeLiveNotice } from '@/api/live-service'
import { answerUser } from '../call'
import { circleFor, circles } from '../circle-service/circles'
import { page, Refusal, Reply } from '../reply'
import { dateTime } from '../time'
import { lives } from './lives'
import { notices, pendingNotice, shownNotice, subscriptions } from './notices'

answerUser(getLiveVideotapeList, ({ circleId, toPage }, user) => {
  const circle = circleFor(user, circleId)
  const past = lives.rows.filter((live) => live.circleId === circle.id && live.endTime).reverse()
  const { data: liveList, extra } = page(past, toPage, ({ id, title, cover, createTime }) => ({
    id,
    title,
    cover,
    createTime: dateTime(createTime),
  }))
  const notice = pendingNotice(circle)
  return new Reply({ liveList, liveNotice: notice ? shownNotice(notice, user) : null }, extra)
})

answerUser(subscribeLiveNotice, ({ id }, user) => {
  const notice = notices.existing(id)
  if (notice.status !== 0) throw new Refusal('该直播预告已取消')
  subscriptions.add(notice, user)
  return new Reply(undefined, { message: '预约成功' })
})

answerUser(revokeLiveNotice, ({ id }, user) => {
  const notice = notices.existing(id)
  if (circles.existing(notice.circleId).ownerId !== user.id) throw new Refusal('只有群主可以操作')
  notice.status = 1
})

/*
 * Lets somebody upload, list, show and delete the videos of their card. An upload goes to
 * videoReview, while showing and deleting work on the videos table and first pass ownVideo. What
 * the card shows is a copy in user.videoVos, which has to be kept in step with the table.
 */
import { addUserVideo, delUserVideo, getUserVideoList, setUserVideo } from '@/api/user-service'
import type { Id } from '@/api/records/user'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal } from '../reply'
import { readsLike } from '../sentBefore'
import { dateTime } from '../time'
import { now } from '../world'
import { pictureOf, videoReview, videos } from './cardVideos'
import type { User } from './users'

const kind = is.oneOf([0, 1])

answerUser(getUserVideoList, (fields, user) => {
  const type = kind(fields.type)
  const own = videos
    .where('userId', user.id)
    .filter((video) => video.type === type)
    .reverse()
  return page(own, fields.toPage, ({ id, url, time, cover, createTime }) => ({
    id,
    url,
    time,
    cover,
    createTime: dateTime(createTime),
  }))
})

answerUser(addUserVideo, (fields, user) => {
  const { fileId, ...told } = checked(fields, {
    type: kind,
    url: is.video,
    time: is.text('视频时长', 10),
    fileId: is.text('视频', 100),
  })
  const video = { ...told, cover: pictureOf(told.url, fileId), userId: user.id }
  // Uploads that still wait for review count too, or a repeated request would be published again.
  const own = [...videos.where('userId', user.id), ...videoReview.waitingOf(user)]
  // Whoever heard no answer sends it once more.
  if (!own.some((known) => readsLike(known, video))) videoReview.publish({ ...video, createTime: now() })
})

function ownVideo(user: User, id: Id) {
  const video = videos.existing(id)
  if (video.userId !== user.id) throw new Refusal('该视频已被删除')
  return video
}

const without = ({ videoVos }: User, gone: (video: User['videoVos'][number]) => boolean) =>
  videoVos.filter((video) => !gone(video))

answerUser(delUserVideo, ({ id }, user) => {
  const video = ownVideo(user, id)
  // The copies on the card carry no id, so the entry is found by url and type.
  user.videoVos = without(user, (shown) => shown.url === video.url && shown.type === video.type)
  videos.remove(video)
})

answerUser(setUserVideo, (fields, user) => {
  const { url, cover, type } = ownVideo(user, fields.id)
  if (type !== checked(fields, { type: kind }).type) throw new Refusal('该视频已被删除')
  // Drops the shown video of this type before adding the new one: a new type 1 replaces the old
  // type 1 and leaves type 0 alone.
  user.videoVos = [...without(user, (shown) => shown.type === type), { type, url, cover }]
})

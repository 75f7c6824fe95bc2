import { reviewed } from '../reviews'
import { table } from '../world'

interface UploadedVideo {
  id: number
  userId: number
  /** 0 personal, 1 company. */
  type: 0 | 1
  url: string
  /** Its length, as 00:01:15. */
  time: string
  cover: string
  createTime: number
}

export const videos = table<UploadedVideo>('userVideos', '该视频已被删除')
export const videoReview = reviewed(videos, {
  name: '视频',
  authorOf: ({ userId }) => userId,
  pageOf: ({ url }) => `/pages/message/abnormalVideo?url=${encodeURIComponent(url)}`,
})

/** The video service keeps a picture of each video under the video's id. */
export const pictureOf = (url: string, fileId: string) => url.replace(/[^/]*$/, `${fileId.replace(/\W/g, '')}.jpg`)

/*
 * Gives every video on a user's card an upload record, dated 20 days ago or more. Account 1001
 * then gets two further ones: an older record added directly, and a new one sent through the
 * review.
 */
import { videoReview, videos } from '../../user-service/cardVideos'
import { holdNext } from '../../reviews'
import { users } from '../../user-service/users'
import { day, now } from '../../world'

export const after = ['messages']

/** What stands on the cards was uploaded once, and something newer waits for its review. */
export default function () {
  const times = ['00:00:12', '00:00:08']
  for (const { id: userId, videoVos } of users.rows)
    videoVos.forEach((video, place) =>
      videos.add({ ...video, userId, time: times[place % 2], createTime: now() - (20 + place) * day }),
    )
  const lake = { url: 'bucket://demo/videos/lake.mp4', cover: 'bucket://demo/photos/lake.jpg' }
  videos.add({ ...lake, userId: 1001, type: 0, time: '00:00:08', createTime: now() - 3 * day })
  // Has to come right before publishing, because it acts on the account's next review.
  holdNext(users.existing(1001))
  videoReview.publish({ ...lake, userId: 1001, type: 1, time: '00:00:08', createTime: now() })
}

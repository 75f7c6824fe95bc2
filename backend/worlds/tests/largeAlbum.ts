/*
 * Creates one album with two groups and spreads 10,000 photo records over them, repeating the few
 * pictures of eventPhotos as often as needed.
 */
import { albums } from '../../album-service/albums'
import { addGroup, albumPhotos } from '../../album-service/photos'
import { now } from '../../world'
import { eventPhotos } from '../eventPhotos'

/** An album of a large event: 10,000 photos of one day, in two groups. */
export default function () {
  const album = albums.add({
    userId: 1001,
    title: '城市马拉松',
    coverImg: eventPhotos[0].url,
    activityTime: '2026-05-31 00:00:00',
    privacyStatus: 0,
    passwordHash: '',
  })
  const groups = ['起点', '终点'].map((name) => addGroup(album, name, eventPhotos[1].url))
  // Even places go to the first group and odd ones to the second, 5,000 each. Photos lie three
  // seconds apart and get older as place grows, so the last is about 8 hours and 20 minutes old.
  for (let place = 0; place < 10_000; place++) {
    const { url, width, height } = eventPhotos[place % eventPhotos.length]
    albumPhotos.add({
      albumId: album.id,
      groupId: groups[place % 2].id,
      userId: album.userId,
      url,
      width,
      height,
      createTime: now() - place * 3000,
      size: 1_000_000,
    })
  }
}

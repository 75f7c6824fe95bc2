/*
 * Sets up an album of user 1001 with its launch page and photos, and makes user 1002 a
 * photographer. The photos take their album and owner from the record that albums.add returns, so
 * the album comes first. Pictures and their sizes come from the shared eventPhotos, whose first
 * one is also the cover.
 */
import type { LaunchStyle } from '@/api/records/album'
import { albums } from '../../album-service/albums'
import { albumPhotos } from '../../album-service/photos'
import { eventPhotos } from '../eventPhotos'
import { photographers } from '../../user-service/photographers'
import { now } from '../../world'

/**
 * Kept in the album as a JSON string, so whoever reads startPageData has to parse it.
 */
const launchStyle: Partial<LaunchStyle> = { url: '', startPageStatus: true, enterMode: 0 }

/** The first user's album, with a launch page and a dozen photos. The second user is a photographer, and on every fourth photo. */
export default function () {
  const studio = { title: '远方影像', province: '上海市', city: '上海市', personalSignature: '活动跟拍' }
  photographers.add({ id: 1002, ...studio })
  const album = albums.add({
    userId: 1001,
    title: '春日茶会',
    coverImg: eventPhotos[0].url,
    province: '浙江省',
    city: '湖州市',
    activityTime: '2026-05-30 00:00:00',
    privacyStatus: 0,
    passwordHash: '',
    startPageStatus: 1,
    startPageData: JSON.stringify(launchStyle),
  })
  // Places 0, 4 and 8 have a remainder of 0, so 1002 is on three of the twelve.
  for (const [place, { url, width, height }] of eventPhotos.slice(0, 12).entries()) {
    albumPhotos.add({
      albumId: album.id,
      groupId: 0,
      userId: album.userId,
      url,
      width,
      height,
      createTime: now(),
      size: 1_000_000,
      faces: place % 4 ? [] : [1002],
    })
  }
}

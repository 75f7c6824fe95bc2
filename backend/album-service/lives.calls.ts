/*
 * Lets testers set the live of an album from backstage, and tells viewers its status and
 * recordings. `setLive` does the writing; both answers only read what it left.
 */
import { getLivePlayStatus, getLiveTranscribeVideoList } from '@/api/album-service'
import { backstage } from '../backstage'
import { answer } from '../call'
import { checked, is } from '../checks'
import { albums, openAlbum, visibleAlbum } from './albums'
import { recordings, setLive } from './lives'

backstage(
  'albumLive',
  '相册的直播',
  {
    albumId: '相册编号',
    liveStatus: '-1 没有，0 直播中，1 暂停，2 已结束',
    videos: '结束后的录像段数；不填为没有录像',
  },
  (fields) => {
    // Left out, `videos` counts as 0.
    const { liveStatus, videos } = checked(fields, {
      liveStatus: is.oneOf([-1, 0, 1, 2, 3]),
      videos: is.optional(is.whole('录像段数', 0, 10), 0),
    })
    setLive(albums.existing(fields.albumId), liveStatus, videos)
  },
)

// The status takes no `pass`, unlike the recordings below, which need the album opened.
answer(getLivePlayStatus, ({ albumId }, viewer) => visibleAlbum(albumId, viewer).liveStatus)

answer(getLiveTranscribeVideoList, ({ albumId, pass }, viewer) =>
  recordings.where('albumId', openAlbum(albumId, viewer, pass).id).map(({ videoUrl }) => ({ videoUrl })),
)

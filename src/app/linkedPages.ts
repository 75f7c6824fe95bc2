import { sized } from '../lib/media/sized'
import { visitorKey } from '../platform/visitorKey'
import type { PagePath } from './pagePath'

type Query = Record<string, string | undefined>

interface LinkedPage {
  /** What the page asks the backend first, and with which fields; `viewer` and `name` are of whoever is signed in. */
  call: string
  fields(query: Query, viewer?: number, name?: string): object
  /** A list at the root of the bucket that the page can't be drawn without. */
  file?: string
  /** The pictures that fill most of the screen, as the page shows them; those of `file` lie below `vrn-images/`. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page's own record and list
  pictures?(data: any, file: any[]): (string | false | undefined)[]
  /** A query that opens one in the demo world, for the tests and the benchmark. */
  example: string
}

type Skin = { id: number; img: string }
const albumPictures = ({ coverImg, skinId }: { coverImg: string; skinId: number }, skins: Skin[]) => [
  sized(coverImg, 'wide'),
  (skins.find(({ id }) => id === Number(skinId)) ?? skins[0])?.img,
]

/**
 * The pages that shared links open on a phone that has never seen the app. They show as soon as a slow network allows:
 * their scripts come as one file, their styles with the document, and their record is asked for before either.
 */
export const linkedPages: Partial<Record<PagePath, LinkedPage>> = {
  '/pages/index/otherIndex': {
    call: 'user-service/card/seeUserCard',
    fields: ({ userId }, viewer) => ({ seeUserId: userId, userId: viewer }),
    pictures: ({ cardBackgroundUrl, face }) => [sized(cardBackgroundUrl ?? '', 'wide'), sized(face, 'thumbnail')],
    example: 'userId=1001',
  },
  '/pages/association/associationInviteJoin': {
    call: 'circle-service/circle/getJoinCardCircleInfo',
    fields: ({ circleId, shareUserId, luckDrawId }, userId) => ({
      circleId,
      userId,
      shareUserId: shareUserId || undefined,
      luckDrawId: luckDrawId || undefined,
    }),
    pictures: ({ freeCourseList, courseList }) =>
      [...freeCourseList, ...courseList].slice(0, 1).map(({ cover }) => sized(cover, 'wide')),
    example: 'circleId=3001',
  },
  '/pages/shop/otherGoodsDetail': {
    call: 'goods-service/goods/getGoodsInfo',
    fields: ({ goodsId }, userId) => ({ goodsId, userId }),
    pictures: ({ coverVideo, coverImage, trundleImage }) => [sized(coverVideo ? coverImage : trundleImage[0], 'wide')],
    example: 'goodsId=200101',
  },
  '/pages/assemble/otherGoodsDetail': {
    call: 'assemble-service/assemble/getAssembleInfo',
    fields: ({ assembleMetaId }, seeUserId) => ({ assembleMetaId, seeUserId }),
    pictures: ({ coverVideo, coverImage, trundleImage }) => [sized(coverVideo ? coverImage : trundleImage[0], 'wide')],
    example: 'assembleMetaId=1001',
  },
  '/pages/journal/journalDetail': {
    call: 'user-service/journal/getJournalInfo',
    fields: ({ journalId, seeUserId }, userId) => ({ journalId, seeUserId, userId }),
    pictures: ({ imagesList }) => [imagesList?.length && sized(imagesList[0], imagesList[1] ? 'thumbnail' : 'wide')],
    example: 'journalId=1002&seeUserId=1001',
  },
  '/pages/album/launchPage': {
    call: 'album-service/album/getAlbumInfo',
    fields: ({ id }, seeUserId) => ({ id, seeUserId }),
    file: 'skin.json',
    // Without a picture of its own, it leads on at once.
    pictures: (album, skins) =>
      album.startPageStatus === 1
        ? [sized(JSON.parse(album.startPageData)?.url ?? '', 'screen')]
        : albumPictures(album, skins),
    example: 'id=1002',
  },
  '/pages/album/albumIndex': {
    call: 'album-service/album/getAlbumInfo',
    fields: ({ id }, seeUserId) => ({ id, seeUserId }),
    file: 'skin.json',
    pictures: albumPictures,
    example: 'id=1001',
  },
  '/pages/activity/activityDetail': {
    call: 'activity-service/activity/getActivityInfo',
    fields: ({ activityId, recommendUserId }) => ({ activityId, recommendUserId: recommendUserId || undefined }),
    file: 'activityStyle.json',
    pictures: ({ posterImg }) => [posterImg && sized(posterImg.split(',')[0], 'wide')],
    example: 'activityId=1001',
  },
  '/pages/livePlayer/wxLivePlayer': {
    call: 'live-service/live/getLiveInfo',
    fields: ({ liveId }, seeUserId, name) => ({ liveId, seeUserId, userName: name || '游客', key: visitorKey() }),
    pictures: ({ cover }) => [sized(cover, 'wide')],
    example: 'liveId=1100',
  },
  '/pages/livePlayer/liveOrder': {
    call: 'live-service/liveNotice/getLiveNoticeInfo',
    fields: ({ liveNoticeId, id }, seeUserId) => ({ id: liveNoticeId || id, seeUserId }),
    example: 'id=1001&circleId=3001',
  },
}

import { toCents } from '@/lib/money'
import type { AlbumLiveStatus, AlbumPrivacyStatus, LaunchStyle } from '@/api/records/album'
import { albums, type StoredAlbum } from '../../album-service/albums'
import { setLive } from '../../album-service/lives'
import { albumGroups, albumPhotos, photoLikes, photosOf } from '../../album-service/photos'
import { peopleWith } from '../../album-service/recognising'
import { capacityOf, usedBy } from '../../album-service/space'
import { watermarkFor, watermarks } from '../../album-service/watermarks'
import { tips } from '../../circle-service/tips'
import { dayOf } from '../../time'
import { hashPassword, users, type User } from '../../user-service/users'
import { day, hour, now } from '../../world'
import { eventPhotos } from '../eventPhotos'

/** Owner, title, cover, days ago, views, and where it was. */
const seeds: [number, string, string, number, number, string, AlbumPrivacyStatus?][] = [
  [1001, '莫干山春日茶会 · 现场照片直播', 'event/08', 8, 3286, '浙江省 湖州市 德清县'],
  [1001, '岚山茶业 2026 品牌发布会', 'event/17', 41, 12874, '浙江省 杭州市 西湖区'],
  [1001, '制茶师傅的一天', 'photos/blossom', 66, 946, '浙江省 杭州市 西湖区', 2],
  [1001, '团队秋游（内部）', 'photos/maple', 230, 58, '浙江省 湖州市 德清县', 1],
  [1002, '上海城市夜跑 · 官方摄影', 'photos/city-night', 3, 20418, '上海市 上海市 徐汇区'],
  [1004, '禾木咖啡 三周年', 'photos/coffee', 20, 1722, '浙江省 杭州市 上城区'],
  [1012, '四姑娘山 两天一夜', 'photos/mountain-trail', 2, 4109, '四川省 阿坝藏族羌族自治州 小金县'],
  [1015, '花艺课作业展', 'photos/dahlia', 13, 731, '浙江省 杭州市 上城区'],
  [1025, '云舒小院 四季', 'photos/lake', 30, 2290, '浙江省 湖州市 德清县'],
  // Closed to visitors since the owner's membership has run out.
  [1017, '微光心理 · 秋日沙龙', 'photos/dandelion', 25, 512, '浙江省 杭州市 西湖区'],
]

/** By the album's place: the state of its live, and in how many parts it was recorded. */
const lives: Record<number, [AlbumLiveStatus, number?]> = { 1: [2], 2: [0], 3: [2, 2], 5: [1] }

/** Of the albums that ask for one. */
const albumPassword = '888888'

/** What visitors of the second album see first. */
const launchStyle: LaunchStyle = {
  url: 'bucket://demo/photos/pavilion.jpg',
  startPageStatus: true,
  animated: false,
  bottom: '60',
  backgroundColor: '#56a4e6',
  enterMode: 2,
  btnStyle: 0,
  transparent: '90',
}

/** On the photos of the second album. */
const watermark = {
  url: 'bucket://demo/watermark.png',
  gravity: 'southeast',
  dx: 24,
  dy: 16,
  spcent: 14,
  dissolve: 85,
  batch: 0,
  degree: 0,
} as const

/** The groups of the first albums, with how many days of photos they have; all others have one group, or none. */
const groupNames = [['签到合影', '茶席', '晚宴'], ['签到', '发布', '合影'], ['分组一'], []]

/** How often all people of the event are on an album's photos. */
const rounds: Record<number, number> = { 0: 2.4, 1: 1, 4: 2 }

export default function () {
  seeds.forEach(([userId, title, cover, ago, totalBrowseNum, region, privacyStatus = 0], place) => {
    const [province, city, area] = region.split(' ')
    const album = albums.add({
      userId,
      title,
      coverImg: `bucket://demo/${cover}.jpg`,
      totalBrowseNum,
      privacyStatus,
      province,
      city,
      area,
      describes: '活动现场照片实时更新，欢迎查看和保存。',
      activityTime: `${dayOf(now() - ago * day)} 00:00:00`,
      createTime: now() - (ago + 2) * day,
      passwordHash: privacyStatus === 2 ? hashPassword(albumPassword) : '',
      // Ten days after enough photos from a camera.
      status: ago > 100 ? 1 : 0,
      startPageStatus: place === 1 ? 1 : 0,
      startPageData: place === 1 ? JSON.stringify(launchStyle) : null,
    })
    if (place === 0) tip(album)
    if (place === 1) watermarks.add({ ...watermark, albumId: album.id })
    const [liveStatus, videos] = lives[place] ?? []
    if (liveStatus !== undefined) setLive(album, liveStatus, videos)
    fill(album, groupNames[place] ?? ['分组一'], ago, rounds[place] ?? 0.3)
  })
  leaveRoom(users.existing(1002), 6 * 1024 * 1024)
}

/** So many bytes, and no more: the next pick shows what comes then. */
function leaveRoom(owner: User, room: number) {
  const scale = (capacityOf(owner) - room) / usedBy(owner)
  for (const album of albums.where('userId', owner.id))
    for (const photo of photosOf(album)) photo.size = Math.floor(photo.size * scale)
}

/** What the guests of the first album have given. */
function tip(album: StoredAlbum) {
  const amounts = [20, 5, 50, 10, 100, 5, 20, 10, 5, 200, 20, 10, 50, 5]
  amounts.forEach((amount, place) =>
    tips.add({
      userId: 1003 + ((place * 5) % 12),
      ownerId: album.userId,
      circleId: 0,
      albumId: album.id,
      amount: toCents(amount),
      time: now() - 7 * day + place * 3 * hour,
    }),
  )
}

/** Photos of the event's people, `rounds` times through all of them, over two days and the album's groups. */
export function fill(album: StoredAlbum, names: string[], ago: number, rounds: number) {
  const groups = names.map((name, place) =>
    albumGroups.add({ albumId: album.id, name, cover: eventPhotos[place * 7].url, sorts: place + 1 }),
  )
  const count = Math.round(eventPhotos.length * rounds)
  for (let place = 0; place < count; place++) {
    const { url, width, height, faces } = eventPhotos[(place + album.id * 5) % eventPhotos.length]
    const photo = albumPhotos.add({
      albumId: album.id,
      groupId: groups[Math.floor((place * groups.length) / count)]?.id ?? 0,
      userId: album.userId,
      url,
      watermark: watermarkFor(album),
      width,
      height,
      // Two days, from nine in the morning on.
      createTime: Date.parse(`${dayOf(now() - ago * day)}T01:00:00Z`) + (place % 2) * day + place * 4 * 60_000,
      size: 2_400_000 + ((place * 377_911) % 5_000_000),
      fileName: `DSC_${String(1200 + place).padStart(4, '0')}.JPG`,
      // So few from a camera that no album has begun to end.
      uploadSource: place % 3 === 1 ? 2 : 1,
      isRetouching: place % 3 ? 1 : 0,
      isOpen: place % 17 === 16 ? 1 : 0,
      topStatus: place === 9 || place === 30 ? 1 : 0,
      // Whoever looks for themselves finds each picture once.
      faces: place < eventPhotos.length ? peopleWith(faces) : [],
    })
    photoLikes.addStrangers(photo, (place * 7) % 23)
  }
}

import type { AlbumPrivacyStatus } from '@/api/records/album'
import { albums } from '../../album-service/albums'
import { dayOf } from '../../time'
import { hashPassword } from '../../user-service/users'
import { day, now } from '../../world'

/** Owner, title, cover, days ago, views, size in MB. */
const seeds: [number, string, string, number, number, number, AlbumPrivacyStatus?][] = [
  [1001, '莫干山春日茶会 · 现场照片直播', 'pavilion', 8, 3286, 2150],
  [1001, '岚山茶业 2026 品牌发布会', 'architecture', 41, 12874, 6420],
  [1001, '制茶师傅的一天', 'blossom', 66, 946, 880, 2],
  [1001, '团队秋游（内部）', 'maple', 230, 58, 1320, 1],
  [1002, '上海城市夜跑 · 官方摄影', 'city-night', 3, 20418, 312],
  [1004, '禾木咖啡 三周年', 'coffee', 20, 1722, 640],
  [1012, '四姑娘山 两天一夜', 'mountain-trail', 2, 4109, 3010],
  [1015, '花艺课作业展', 'dahlia', 13, 731, 420],
  [1025, '云舒小院 四季', 'lake', 30, 2290, 1180],
]

/** Of the albums that ask for one. */
const albumPassword = '888888'

export default function () {
  for (const [userId, title, cover, ago, totalBrowseNum, size, privacyStatus = 0] of seeds) {
    albums.add({
      userId,
      title,
      coverImg: `bucket://demo/photos/${cover}.jpg`,
      totalBrowseNum,
      size,
      privacyStatus,
      activityTime: `${dayOf(now() - ago * day)} 00:00:00`,
      passwordHash: privacyStatus === 2 ? hashPassword(albumPassword) : '',
    })
  }
}

/*
 * Hands out helper roles on the seeded albums and adds a long list of events that account 1002 has
 * photographed for others. The first part finds its albums by their position in the store, so it
 * relies on the order of the albums seed. The second part creates an album for each event's owner,
 * makes 1002 its photographer and has `fill` add the pictures.
 */
import { albumHelpers, albums, type HelperRole, type StoredAlbum } from '../../album-service/albums'
import { photographers } from '../../user-service/photographers'
import { dayOf } from '../../time'
import { day, now } from '../../world'
import { eventPhotos } from '../eventPhotos'
import { fill } from './albums'
import { idsFrom } from './people'

export const after = ['albums', 'messages']

/** Events that the second demo account has photographed for others. */
const events: [number, string][] = [
  [1003, '清音读书会 · 第五十场'],
  [1005, '云栖产品沙龙'],
  [1006, '青衡律所年度答谢会'],
  [1007, '溪谷瑜伽 晨间体验课'],
  [1009, '蓝染手艺市集'],
  [1010, '群力建材二十八周年庆'],
  [1012, '山野社 环湖越野赛'],
  [1013, '南风新书首发'],
  [1014, '明账财税客户沙龙'],
  [1016, '茶文化促进会换届大会'],
  [1018, '丝路小馆 开业'],
  [1019, '慢镜头 露天放映'],
  [1021, '北岸设计 品牌展'],
  [1022, '银龄书画社 秋季展'],
  [1023, '绘本作者见面会'],
  [1024, '冬眠录音棚 小型音乐会'],
  [1026, '跨境卖家交流会'],
  [1027, '糖纸烘焙 亲子课'],
  [1028, '长河木作 开放日'],
  [1031, '月半策划 年会彩排'],
  [1036, '大力果园 采摘节'],
]

export default function () {
  // Follows the order of the seeds in the albums file; the gap skips the ninth. An album inserted
  // or moved there would shift the roles to other albums without any error.
  const [tea, brand, master, autumn, run, coffee, mountain, flowers, , lapsed] = albums.rows
  // One record for each person, all with the same role.
  const help = (album: StoredAlbum, role: HelperRole, ...people: number[]) =>
    people.forEach((userId) => albumHelpers.add({ albumId: album.id, userId, role }))

  help(tea, 'photographer', 1002, 1019)
  help(tea, 'retoucher', 1021)
  help(tea, 'shareUser', 1003, 1016)
  help(brand, 'photographer', 1002, ...idsFrom(1003, 1015))
  help(brand, 'retoucher', 1032, 1033)
  help(master, 'photographer', 1019, ...idsFrom(1016, 1027))
  help(autumn, 'shareUser', 1002, 1011)
  // The album belongs to 1002, so here the first account is the helper and not the owner.
  help(run, 'photographer', 1001)
  help(coffee, 'retoucher', 1002)
  help(mountain, 'shareUser', 1001)
  help(flowers, 'retoucher', 1001)
  help(lapsed, 'photographer', 1001)

  photographers.add({
    id: 1002,
    title: '远方影像工作室',
    province: '上海市',
    city: '上海市',
    personalSignature: '活动跟拍，现场直播，当天交付',
  })
  events.forEach(([userId, title], place) => {
    // Runs from 50 days ago for the first event to 390 for the last of the 21, so the list goes
    // from newest to oldest.
    const ago = 50 + place * 17
    const album = albums.add({
      userId,
      title,
      coverImg: eventPhotos[(place * 5) % eventPhotos.length].url,
      totalBrowseNum: 340 + ((place * 677) % 4000),
      privacyStatus: 0,
      province: '上海市',
      city: '上海市',
      activityTime: `${dayOf(now() - ago * day)} 00:00:00`,
      createTime: now() - (ago + 1) * day,
      passwordHash: '',
    })
    // The album stays with the event's owner; 1002 is connected to it only through this record.
    help(album, 'photographer', 1002)
    // Passing the same `ago` keeps the photos on the event's date and the day after. The 0.2 means
    // a fifth as many pictures as there are event photos, all in one group.
    fill(album, ['分组一'], ago, 0.2)
  })
}

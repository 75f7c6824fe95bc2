import { activities, enrollments } from '../../activity-service/activities'
import { dateTime } from '../../time'
import { day, hour, now } from '../../world'

/** Organiser's user id, title, organiser, place, days from now, length in hours, views, who comes. */
const seeds: [number, string, string, string, number, number, number, number[]][] = [
  [1001, '周六茶咖实验室：冷萃龙井 × 耶加雪菲', '岚山茶业', '杭州市西湖区龙井路 88 号', 5, 3, 862, [1004, 1011, 1027]],
  [1001, '春茶品鉴会（第七期）', '岚山茶业', '杭州市西湖区龙井路 88 号', -8, 6, 2140, [1003, 1016, 1025]],
  [1016, '2026 杭州茶产业交流大会', '杭州茶文化促进会', '杭州国际博览中心', 18, 48, 9315, [1001, 1004, 1010]],
  [1012, '徽杭古道轻徒步', '山野社', '安徽省绩溪县伏岭镇', 12, 30, 1406, [1001, 1002, 1020]],
  [1003, '清音读书会：一起读《茶经》', '清音读书会', '杭州市上城区河坊街 12 号', 0, 4, 518, [1001, 1013, 1023]],
  [1002, '街头摄影入门工作坊', '远方影像工作室', '上海市徐汇区武康路 376 号', 9, 5, 733, [1019, 1032]],
]

export default function () {
  for (const [userId, title, organizer, address, days, hours, viewNum, guests] of seeds) {
    const start = Math.floor((now() + days * day) / hour) * hour
    const { id } = activities.add({
      userId,
      title,
      organizer,
      address,
      viewNum,
      startTime: dateTime(start),
      endTime: dateTime(start + hours * hour),
      endEnrollTime: dateTime(start - 12 * hour),
    })
    guests.forEach((guest) => enrollments.add({ activityId: id, userId: guest }))
  }
}

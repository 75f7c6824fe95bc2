/*
 * Gives users an address where they have none, labels four members of circle 3001 and counts a
 * month of activity for it. The numbers come from remainders of the day's distance, so they vary
 * without chance; only the weekday depends on the date of the run.
 */
import { circles, memberIn, membersOf } from '../../circle-service/circles'
import { count } from '../../circle-service/figures'
import { users } from '../../user-service/users'
import { day, now } from '../../world'

export const after = ['newcomers']

const places = [
  ...['浙江省杭州市西湖区', '浙江省杭州市上城区', '浙江省宁波市鄞州区', '浙江省湖州市德清县', '浙江省绍兴市越城区'],
  ...['上海市徐汇区', '上海市静安区', '江苏省苏州市姑苏区', '江苏省南京市玄武区', '安徽省黄山市屯溪区'],
  ...['福建省厦门市思明区', '广东省广州市天河区', '北京市朝阳区', '四川省成都市锦江区', '湖北省武汉市武昌区'],
]

const labels: [userId: number, label: string][] = [
  [1002, '会拍照，周六负责签到'],
  [1005, '爱喝第二泡，可帮忙做小程序'],
  [1016, '茶文化促进会，谈合作先约时间'],
  [1028, '榉木茶桌，电话下午打'],
]

export default function () {
  // The fewer members a place has, the later it stands.
  users.rows.forEach((user, at) => (user.address ||= places[Math.floor(((at * 7) % 15) ** 2 / 14)]))
  const circle = circles.existing(3001)
  // Everyone in labels must already belong to the circle, or the assignment throws.
  for (const [id, label] of labels) memberIn(circle, { id })!.label = label
  tellMonth(circle.id, membersOf(circle))
}

/** Weekends are livelier. */
function tellMonth(circleId: number, people: { userId: number }[]) {
  for (let ago = 30; ago > 0; ago--) {
    const time = now() - ago * day
    const weekday = new Date(time).getDay()
    // Saturday is 6 and Sunday 0, both with remainder 0, so weekends give 22 to 30 and other days
    // 10 to 18.
    const liveliness = (weekday % 6 ? 10 : 22) + ((ago * 13) % 9)
    // Walks the members in steps of 3 and wraps around, so people must not be empty.
    const some = (howMany: number, from: number) =>
      Array.from({ length: howMany }, (_, place) => people[(from + place * 3) % people.length].userId)
    // Twice as many from the same start, so those who interact are also among the active.
    some(liveliness * 2, ago * 5).forEach((id) => count('activeUserNum', circleId, id, time))
    some(liveliness, ago * 5).forEach((id) => count('interactionUserNum', circleId, id, time))
    some((ago * 5) % 7, ago * 11).forEach((id) => count('addCircleUserNum', circleId, id, time))
    some((ago * 3) % 4 === 1 ? 1 : 0, ago * 17).forEach((id) => count('quitCircleUserNum', circleId, id, time))
    // At most 3 a day, so ids built on ago * 10 don't collide between days.
    for (let place = 0; place < (ago * 7) % 4; place++) count('addCircleDemandNum', circleId, ago * 10 + place, time)
  }
}

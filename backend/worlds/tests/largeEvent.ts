/*
 * Creates a paid activity with cashback, then has 5,000 new users enroll and settles each order at
 * once.
 */
import { activities, free } from '../../activity-service/activities'
import { enroll } from '../../activity-service/enrolling'
import { settle } from '../../order-service/orders'
import { newUser } from '../../user-service/users'

/** An activity that five thousand people have paid for, every third one because of somebody else. */
export default function () {
  const activity = activities.add({
    userId: 1001,
    title: '千人茶会',
    organizer: '岚山茶业',
    address: '杭州国际博览中心',
    startTime: '2026-06-10 09:00:00',
    endTime: '2026-06-10 18:00:00',
    endEnrollTime: '2026-06-09 18:00:00',
    fee: { ...free, type: 1, costTitle: '普通票', price: 10_000 },
  })
  // Set before anybody enrolls, so that all orders are settled under the same reward; the spread
  // keeps the other reward fields.
  activity.rewards = { ...activity.rewards, cashbackStatus: 1, cashbackRatio: 10 }
  for (let turn = 0; turn < 5000; turn++) {
    // Counting up from one number gives each guest a phone of their own, up to 13900004999.
    const phone = String(13_900_000_000 + turn)
    const guest = newUser({ phone, name: `客人${turn}`, registerState: 1 })
    // Turns 0, 3, 6 and so on name 1002 as the one who brought the guest, which makes 1,667 of
    // them.
    settle(enroll(guest, activity, [guest.name, phone], turn % 3 ? undefined : 1002).orderNum)
  }
}

/*
 * Builds a world around user 1001, with users 1002 and 1003 as the others who trade, write and
 * visit. It goes through the services' own functions where they exist, such as newShop, enroll and
 * tellUser, and adds plain records elsewhere. Times count from now(), so the world looks equally
 * fresh whenever it is opened. The users must exist already; openTestWorld tells 'people' first.
 */
import { activities } from '../../activity-service/activities'
import { enroll } from '../../activity-service/enrolling'
import { albums } from '../../album-service/albums'
import { tellUser } from '../../common-service/systemMessages'
import { delivered } from '../../im-service/messages'
import { newShop } from '../../shop-service/shops'
import { dateTime } from '../../time'
import { journals } from '../../user-service/journal'
import { tracks } from '../../user-service/tracks'
import { cardExchanges } from '../../user-service/relations'
import { users } from '../../user-service/users'
import { day, now } from '../../world'
import { putOnSale } from '../goods'

const picture = 'bucket://demo/photos/coffee.jpg'

/** What the home tab of the first user shows: a shop, a post, an album and two activities, and some news. */
export default function () {
  addShop(2001, 1001, '岚山茶业', ['明前龙井', '高山百花蜜'])
  addShop(2002, 1002, '禾木咖啡', ['禾木马克杯'])
  journals.add({
    userId: 1001,
    content: '今天的第一锅茶出来了。',
    images: [picture],
    video: '',
    addressName: '',
    time: now() - day,
    goodsIds: [],
  })
  albums.add({
    userId: 1001,
    title: '春日茶会',
    coverImg: picture,
    totalBrowseNum: 7,
    privacyStatus: 0,
    activityTime: dateTime(now() - day),
    passwordHash: '',
  })
  addActivity(1001, '春茶品鉴会')
  // The inner call adds the second user's activity and hands it to enroll, so the first user owns
  // one activity and takes part in another.
  enroll(users.existing(1001), addActivity(1002, '茶产业交流大会'), ['林晓岚', '13800000001'])
  for (const userId of [1002, 1003]) cardExchanges.add({ userId, objUserId: 1001, state: 0, isNew: true })
  // The text is wrapped twice: a JSON list is URI-encoded and becomes txt within another JSON
  // object. A reader has to parse, decode and parse again.
  const text = JSON.stringify({ type: 0, txt: encodeURI(JSON.stringify([{ type: 'text', msg: '你好' }])) })
  for (let count = 0; count < 3; count++) delivered.add({ from: 1002, to: 1001, text, time: now() })
  for (const visitorId of [1002, 1003]) tracks.add({ ownerId: 1001, visitorId, time: now(), isRead: false })
  tellUser(1001, { title: '欢迎', message: '欢迎来到 Orlimo' })
}

/**
 * Goods ids derive from the shop's: 2001 gives 200101 and 200102. A shop has room for 100 titles,
 * as the 101st would get 200201, the first id of shop 2002.
 */
function addShop(id: number, userId: number, shopName: string, titles: string[]) {
  newShop({ id, userId, shopName, logo: picture, score: 4.9, createTime: dateTime(now() - 400 * day) })
  titles.forEach((title, place) =>
    putOnSale({
      id: id * 100 + place + 1,
      shopId: id,
      title,
      coverImage: picture,
      preferentialPrice: 8900,
      originalPrice: 10800,
      salesNum: 512,
    }),
  )
}

/**
 * Enrolment ends in two days, a day before the start, so enrolling right after the activity is
 * added is still in time.
 */
const addActivity = (userId: number, title: string) =>
  activities.add({
    userId,
    title,
    organizer: '岚山茶业',
    address: '杭州',
    viewNum: 8,
    startTime: dateTime(now() + 3 * day),
    endTime: dateTime(now() + 4 * day),
    endEnrollTime: dateTime(now() + 2 * day),
  })

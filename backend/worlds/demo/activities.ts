/*
 * Seeds events that lie ahead, are under way or are over, each with guests who enrolled one after
 * another. The plans hold what is special to an event, with times counted from the moment of
 * seeding and prices given in yuan. The default function turns each plan into dates and a stored
 * activity, then replays the enrolments in the past through enroll and settles those that cost
 * something. The activity has to be stored before its guests are handled, as enroll and placeOf
 * both take it.
 */
import type { ActivityDetailBlock, EnrollField } from '@/api/records/activity'
import { activities, free, type Fee, type StoredActivity } from '../../activity-service/activities'
import { enroll } from '../../activity-service/enrolling'
import { awaitEnd, placeOf } from '../../activity-service/enrollments'
import { versionWith, type Answer } from '../../activity-service/questions'
import { circles } from '../../circle-service/circles'
import { settle } from '../../order-service/orders'
import { dateTime, dayOf, timeOf } from '../../time'
import { users } from '../../user-service/users'
import { asOf, day, hour, now } from '../../world'
import { eventPhotos } from '../eventPhotos'
import { photo } from '../pictures'
import { idsFrom } from './people'

/**
 * The plans look up communities by their owner and refer to goods by id, so both have to exist
 * first.
 */
export const after = ['communities', 'goods']

const text = (words: string): ActivityDetailBlock => ({ type: 'text', text: words, url: '' })
/**
 * The default size suits the ordinary pictures; photos of the event bring their own width and
 * height.
 */
const image = (url: string, width = 1200, height = 800): ActivityDetailBlock => ({
  type: 'image',
  text: '',
  url,
  width,
  height,
})

/**
 * Prices are stored in hundredths of a yuan: paid('体验票', 68) gives a price of 6800. The spread of
 * free comes first so that these values win over its own.
 */
const paid = (costTitle: string, yuan: number): Fee => ({ ...free, type: 1, costTitle, price: yuan * 100 })
/**
 * The discount ends at the very start of the day that lies `days` ahead, not at the present time
 * of that day. For the tasting, 48 yuan becomes 4800 beside the full price of 6800, and the offer
 * is over before the tasting opens, which is at least three days off and starts at 14:00.
 */
const discounted = (fee: Fee, yuan: number, days: number): Fee => ({
  ...fee,
  isDiscount: 1,
  discountPrice: yuan * 100,
  discountEndTime: `${dayOf(now() + days * day)} 00:00:00`,
})

/**
 * Whatever is passed in `more` replaces the defaults, since it is spread last. Each call makes its
 * own checkArr, so fields without choices don't share one array.
 */
const field = (title: string, type: EnrollField['type'], more: Partial<EnrollField> = {}) => ({
  title,
  type,
  required: false,
  disabled: false,
  checkArr: [] as { title: string }[],
  photoNum: 0,
  ...more,
})
const options = (...titles: string[]) => titles.map((title) => ({ title }))
/**
 * The loop at the end answers these two with the guest's name and phone, in this order, even for
 * events that have no questions of their own.
 */
const basics = [
  field('姓名', '0', { required: true, disabled: true }),
  field('手机', '5', { required: true, disabled: true }),
]
/**
 * The four fields after the basics are answered by position in tastingAnswers, so adding or moving
 * one means changing both. The choices are repeated there word for word. The guest at turn 4, for
 * example, picks the second drink (4 % 3 is 1), offers no help, and adds a photo of a cup because
 * 4 % 4 is 0.
 */
const tasting = [
  ...basics,
  field('工作单位', '1'),
  field('想先喝哪一款', '3', { required: true, checkArr: options('冷萃龙井', '耶加雪菲', '都想试试') }),
  field('可以帮忙的事', '4', { checkArr: options('布置茶席', '拍照', '收尾打扫') }),
  field('您的杯子', '2', { photoNum: 2 }),
]

/** What somebody answers at the tasting, each a little differently. */
const tastingAnswers = (place: number, company: string): Answer[] => [
  company,
  ['冷萃龙井', '耶加雪菲', '都想试试'][place % 3],
  [['拍照'], [], ['布置茶席', '收尾打扫']][place % 3],
  place % 4 ? [] : [photo('cups')],
]

/**
 * What an event needs besides its stored fields. The seeding loop takes place, days, hours,
 * guests, broughtBy and questions out and spreads the rest into the activity, so another field
 * that is meant for planning only must be taken out there too.
 */
interface Plan extends Partial<StoredActivity> {
  userId: number
  title: string
  organizer: string
  /** The place on the map. */
  place: [address: string, longitude: string, latitude: string]
  /** From now. */
  days: number
  /**
   * How long it lasts. More than 24 also moves the start from 14:00 to 09:00.
   */
  hours: number
  /**
   * In the order they enrol, three hours apart. The position also decides what a guest answers at
   * the tasting.
   */
  guests: number[]
  /** By guest: who brought them. */
  broughtBy?: Record<number, number>
  /**
   * Left out, the activity gets questionsId 0 and guests give only name and phone. Any list given
   * here is answered with tastingAnswers, so it has to have the fields of the tasting.
   */
  questions?: typeof basics
}

/** While the discount of its tasting holds. */
const untilSaturday = () => 3 + ((13 - new Date(dayOf(now() + 3 * day)).getUTCDay()) % 7)

/**
 * The owner's first community, or 0 if there is none. For 1001 this is 3001, the first that the
 * communities seed adds.
 */
const circleOf = (owner: number) => circles.where('ownerId', owner)[0]?.id ?? 0

const longjing: Plan['place'] = ['杭州市西湖区龙井路 88 号', '120.118935', '30.229017']

/**
 * A function and not a constant, because the dates, the discount and the community ids have to be
 * worked out when seeding runs, not when the module is loaded.
 */
const plans = (): Plan[] => [
  {
    userId: 1001,
    title: '周六茶咖实验室：冷萃龙井 × 耶加雪菲',
    organizer: '岚山茶业',
    place: longjing,
    activityLocation: '岚山茶业二楼茶室，进门左手边上楼',
    days: untilSaturday(),
    hours: 3,
    activityType: 6,
    activityIntroduction: '一边是明前龙井，一边是耶加雪菲。我们把它们放进同一只壶里，看看这个夏天会是什么味道。',
    activityInfoContent: [
      text(
        '14:00 签到，领一只小杯\n14:20 茶师带喝三款龙井\n15:10 禾木咖啡现场手冲\n16:00 自己动手：调一杯属于你的茶咖',
      ),
      image(photo('coffee')),
      text('现场座位不多，喜欢安静的朋友可以早点来，靠窗的位置光线最好。'),
      { type: 'video', text: '', url: 'bucket://demo/videos/tea.mp4' },
      image(photo('cups')),
    ],
    posterImg: [photo('coffee'), photo('cups'), photo('blossom')],
    contacts: [1001, 1002, 1011],
    themeId: 3,
    limit: 60,
    fee: discounted(paid('体验票', 68), 48, 3),
    isSupportRefund: 1,
    isJoinCard: 1,
    circleId: circleOf(1001),
    goodsIds: [200101, 200201],
    viewNum: 862,
    shareNum: 74,
    rewards: {
      viewFreeStatus: 1,
      viewFreeNum: 50,
      inviteEnrollStatus: 1,
      inviteEnrollNum: 5,
      cashbackStatus: 1,
      cashbackRatio: 10,
    },
    questions: tasting,
    guests: [1004, ...idsFrom(1005, 1010), ...idsFrom(1012, 1034)],
    broughtBy: { 1007: 1004, 1008: 1004, 1012: 1004, 1015: 1004, 1013: 1007, 1019: 1007, 1022: 1002, 1030: 1002 },
  },
  {
    userId: 1001,
    title: '春茶品鉴会（第七期）',
    organizer: '岚山茶业',
    place: longjing,
    activityLocation: '岚山茶业一楼大厅',
    days: -3,
    hours: 6,
    activityType: 2,
    activityIntroduction: '今年的第一批春茶到了。六款茶、六位茶农，当面聊聊山上的天气。',
    activityInfoContent: [
      text('谢谢每一位来的朋友！现场照片在这里，需要原图请联系我们。'),
      ...[0, 2, 7].map((place) => image(eventPhotos[place].url, eventPhotos[place].width, eventPhotos[place].height)),
    ],
    posterImg: [eventPhotos[7].url, photo('blossom')],
    contacts: [1001, 1011],
    fee: paid('普通票', 128),
    isSupportRefund: 1,
    goodsIds: [200101],
    viewNum: 2140,
    shareNum: 203,
    guests: [1002, 1003, 1006, 1014, 1016, 1020, 1025, 1028],
  },
  {
    userId: 1016,
    title: `${dayOf(now() + 18 * day).slice(0, 4)} 杭州茶产业交流大会`,
    organizer: '杭州茶文化促进会',
    place: ['杭州国际博览中心', '120.232541', '30.229604'],
    activityLocation: '三层 3A 会议厅',
    days: 18,
    hours: 48,
    activityType: 7,
    activityIntroduction: '三十家茶企、八场主题分享，聊一聊一片叶子的下一个十年。参会免费，请提前报名领取入场券。',
    activityInfoContent: [
      text('第一天：茶园与气候\n第二天：品牌与渠道\n两天均提供午餐，素食请提前告知联系人。'),
      image(photo('architecture')),
    ],
    posterImg: [photo('pavilion'), photo('architecture')],
    contacts: [1016, 1001],
    themeId: 7,
    circleId: circleOf(1001),
    viewNum: 9315,
    shareNum: 688,
    guests: [1001, 1002, 1004, 1010, 1014, 1021, 1026, 1033],
    broughtBy: { 1004: 1001, 1010: 1001, 1021: 1001, 1033: 1004 },
  },
  {
    userId: 1012,
    title: '徽杭古道轻徒步',
    organizer: '山野社',
    place: ['安徽省绩溪县伏岭镇', '118.761823', '30.076512'],
    activityLocation: '古道入口停车场，认准橙色旗子',
    days: 12,
    hours: 30,
    activityType: 3,
    activityIntroduction: '两天一夜，二十公里，住在山腰的云上人家。新手友好，领队全程陪同。',
    activityInfoContent: [
      image(photo('mountain-trail')),
      text('请穿防滑的鞋子，带一件厚外套。费用含住宿、三餐和保险。'),
    ],
    posterImg: [photo('mountain-trail'), photo('forest'), photo('sunrise')],
    contacts: [1012],
    themeId: 4,
    limit: 5,
    fee: paid('轻徒步名额', 198),
    viewNum: 1406,
    shareNum: 97,
    guests: [1001, 1002, 1020, 1024, 1031],
  },
  {
    userId: 1003,
    title: '清音读书会：一起读《茶经》',
    organizer: '清音读书会',
    place: ['杭州市上城区河坊街 12 号', '120.169817', '30.240521'],
    activityLocation: '南风书店地下一层',
    days: 0,
    hours: 4,
    activityType: 5,
    activityIntroduction: '从“茶者，南方之嘉木也”读起。每人带一句最喜欢的话来。',
    activityInfoContent: [text('不需要提前读完，也不需要会泡茶。'), image(photo('maple'))],
    posterImg: [photo('maple')],
    contacts: [1003],
    themeId: 5,
    viewNum: 518,
    shareNum: 31,
    guests: [1001, 1013, 1023],
  },
  {
    userId: 1002,
    title: '街头摄影入门工作坊',
    organizer: '远方影像工作室',
    place: ['上海市徐汇区武康路 376 号', '121.438512', '31.208834'],
    activityLocation: '工作室一楼，门口有一只蓝色的邮筒',
    days: 9,
    hours: 5,
    activityType: 5,
    activityIntroduction: '带上手机就能来。上午聊光线和距离，下午一起走一条老街，晚上选片。',
    activityInfoContent: [image(photo('city-night')), text('雨天照常，湿漉漉的街道更好看。')],
    posterImg: [photo('city-night'), photo('architecture')],
    contacts: [1002],
    themeId: 2,
    limit: 12,
    fee: paid('工作坊名额', 120),
    isJoinCard: 1,
    circleId: circleOf(1002),
    viewNum: 733,
    shareNum: 52,
    guests: [1019, 1032],
  },
  {
    // Her membership has ended since.
    userId: 1017,
    title: '给忙碌的人：一个安静的下午',
    organizer: '微光心理',
    place: ['杭州市西湖区曙光路 15 号', '120.138426', '30.264713'],
    activityLocation: '三楼团体室',
    days: -40,
    hours: 3,
    activityType: 5,
    activityIntroduction: '两小时的呼吸练习，一小时的自由交谈。手机请调成静音。',
    activityInfoContent: [image(photo('lake')), text('穿舒服的衣服来就好。')],
    posterImg: [photo('lake')],
    contacts: [1017],
    fee: paid('单人票', 88),
    viewNum: 406,
    guests: [1002, 1005, 1013],
  },
]

/**
 * Stores each planned event and lets its guests enrol. For the event of three days ago, five
 * guests, the second to the sixth, also get their tickets marked as inspected; the other three
 * keep theirs unused.
 */
export default function () {
  for (const { place, days, hours, guests, broughtBy = {}, questions, ...told } of plans()) {
    // With days 0 the event began at the last full hour, so it is under way whenever the world is
    // seeded. Otherwise it starts at a fixed time of day: the conference, with 48 hours, opens at
    // 09:00 in 18 days and ends at 09:00 two days later.
    const start = days
      ? timeOf(`${dayOf(now() + days * day)} ${hours > 24 ? '09' : '14'}:00:00`)
      : Math.floor(now() / hour) * hour
    const [address, longitude, latitude] = place
    // The computed fields follow the plan's own, so they would win over the same names in a plan.
    // Enrolment closes twelve hours before the start, which the times of the guests below have to
    // respect.
    const activity = activities.add({
      ...told,
      address,
      longitude,
      latitude,
      startTime: dateTime(start),
      endTime: dateTime(start + hours * hour),
      endEnrollTime: dateTime(start - 12 * hour),
      questionsId: questions ? versionWith(questions) : 0,
    })
    awaitEnd(activity)
    // Puts every enrolment both in the past and before enrolment closes. The last guest comes
    // three hours before the earlier of now and 13 hours before the start. For the reading club,
    // which has begun, three guests enrol 22, 19 and 16 hours before its start, while enrolment
    // closed at 12.
    const first = Math.min(now(), start - 13 * hour) - guests.length * 3 * hour
    guests.forEach((id, turn) =>
      asOf(first + turn * 3 * hour, () => {
        const guest = users.existing(id)
        // The answers carry no field names, so their order must be that of the form: name and
        // phone first, then the tasting's four.
        const answers = [guest.name, guest.phone, ...(questions ? tastingAnswers(turn, guest.company) : [])]
        const { price, orderNum } = enroll(guest, activity, answers, broughtBy[id])
        // Only an enrolment that comes back with a price has an order to settle.
        if (price) settle(orderNum)
      }),
    )
    // Most came to the tasting in spring; who didn't can still give their ticket back.
    if (days === -3) for (const id of guests.slice(1, 6)) placeOf({ id }, activity)!.isInspectTicket = 1
  }
}

/*
 * Gives account 1001 a lived-in inbox and surroundings: chats, card exchanges, people nearby,
 * photographers, visitors, system messages and three posts waiting for review. Chat lines go
 * through one helper that takes an age in milliseconds, while calls without a time argument run
 * under a clock set back with asOf. Order matters in the chats: what is added before markRead
 * counts as read, and what comes after it stays new.
 */
import type { ChatContent, ChatSegment } from '@/api/records/chat'
import { toYuan } from '@/lib/money'
import { tellUser } from '../../common-service/systemMessages'
import { demandReview } from '../../circle-service/demands'
import { goodsReview, goods } from '../../goods-service/goods'
import { delivered, markRead } from '../../im-service/messages'
import { holdNext } from '../../reviews'
import { journalReview } from '../../user-service/journal'
import { photographers } from '../../user-service/photographers'
import { positions } from '../../user-service/positions'
import { cardExchanges } from '../../user-service/relations'
import { tracks } from '../../user-service/tracks'
import { users } from '../../user-service/users'
import { asOf, day, hour, now } from '../../world'

export const after = ['goods', 'communities']

const minute = 60_000

/**
 * The segments are turned into JSON and then URI-encoded, so a reader has to decode before
 * parsing.
 */
const text = (...segments: ChatSegment[]): ChatContent => ({ type: 0, txt: encodeURI(JSON.stringify(segments)) })
const said = (msg: string) => text({ type: 'text', msg })
const photo = (name: string): ChatContent => ({ type: 1, txt: `bucket://demo/photos/${name}.jpg` })

/**
 * The content is turned into JSON once more as a whole, so a text message holds encoded JSON
 * inside JSON. The age counts back from the current clock, in milliseconds.
 */
function tell(from: number, to: number, ago: number, content: ChatContent) {
  delivered.add({ from, to, text: JSON.stringify({ ...content, isPlaying: false }), time: now() - ago })
}

const smallTalk = [
  '上次的茶样收到了，比去年更香。',
  '今年雨水少，香气收得紧。',
  '展会那边想要两种规格，你觉得呢？',
  '送礼用铁罐，自己喝用纸包。',
  '好，我让设计先出一版。',
  '包装上能放我们社群的码吗？',
  '当然，背面留了位置。',
  '周五前给你看样。',
  '辛苦啦，价格还按上次的来？',
  '老朋友，给你再让两个点。',
  '那我先订五十罐。',
  '没问题，月底前发货。',
]

/** More than two pages, with every kind of message; the last ones are new. */
function longTalk() {
  // The twelve lines run twice, 37 minutes apart, starting six days ago. Even places are spoken by
  // 1002 and odd ones by 1001; place 23 comes 851 minutes after the first.
  smallTalk.concat(smallTalk).forEach((line, place) => {
    tell(place % 2 ? 1001 : 1002, place % 2 ? 1002 : 1001, 6 * day - place * 37 * minute, said(line))
  })
  // Takes the first goods record for the goods message, so at least one has to exist by now.
  const [tea] = goods.rows
  const { id: goodsId, title, coverImage, preferentialPrice, salesNum } = tea
  const lines: [number, ChatContent][] = [
    [1001, text({ type: 'card', msg: '你好，我是林晓岚，很高兴认识你' })],
    [1002, text({ type: 'card', msg: '你好，我是周明远，很高兴认识你' })],
    [1002, photo('pavilion')],
    [1001, { type: 2, txt: 'bucket://demo/videos/tea.mp4', duration: '12.35' }],
    [
      1001,
      text({
        type: 'goods',
        msg: {
          goodsId,
          goodsTitle: title,
          goodsCover: coverImage,
          goodsSaleNum: salesNum,
          goodsUserId: 1001,
          goodsPrice: toYuan(preferentialPrice),
        },
      }),
    ],
    [
      1002,
      text({ type: 'text', msg: '就是这款，太喜欢了' }, { type: 'img', msg: '1.gif' }, { type: 'img', msg: '13.gif' }),
    ],
    [1001, said('那我给你留两箱，今晚就能发。')],
  ]
  // Seven messages, 11 minutes apart: the first is five hours old, the last 3 hours and 54
  // minutes.
  lines.forEach(([from, content], place) =>
    tell(from, from === 1001 ? 1002 : 1001, 5 * hour - place * 11 * minute, content),
  )
  // Both directions are marked before the last two messages are added. Moving those two above this
  // loop would leave nothing new in the chat.
  for (const [one, other] of [
    [1001, 1002],
    [1002, 1001],
  ])
    markRead(one, other)
  tell(1002, 1001, 25 * minute, said('收到！周六茶会我带两位朋友过来，方便吗？'))
  tell(1002, 1001, 24 * minute, photo('cups'))
}

export default function () {
  tell(1001, 1016, 30 * hour, said('协会的礼盒已经寄出，单号稍后发您。'))
  tell(1016, 1001, 29 * hour, said('谢谢晓岚，辛苦了！'))
  markRead(1001, 1016)
  // No markRead follows for this pair, so this message stays new as well.
  tell(1004, 1001, 2 * hour, said('豆子烘好了，下午给你送过去。'))
  longTalk()

  for (const userId of [1033, 1021]) cardExchanges.add({ userId, objUserId: 1001, state: 0, isNew: true })
  for (const userId of [1006, 1008, 1010, 1011, 1013, 1017, 1018, 1022, 1023, 1025, 1026, 1027, 1028, 1029, 1030, 1031])
    cardExchanges.add({ userId, objUserId: 1001, state: 1, isNew: false })
  // These three are in the list above too, so 1001 and 1002 have contacts in common.
  for (const userId of [1006, 1010, 1017]) cardExchanges.add({ userId, objUserId: 1002, state: 1, isNew: false })

  // Around the lake that stands in for a missing position.
  for (let place = 0; place < 14; place++) {
    // Each step turns 137 degrees and goes 0.004 degrees further out, which spreads the people in
    // a spiral instead of a line. Place 0 sits exactly on the centre; place 1 comes to about
    // 30.2488, 120.1384.
    const turn = (place * 137 * Math.PI) / 180
    positions.add({
      id: 1004 + place * 2,
      latitude: 30.2461 + Math.sin(turn) * 0.004 * place,
      longitude: 120.1413 + Math.cos(turn) * 0.004 * place,
    })
  }
  const studios = [
    [1005, '顾一凡 · 人像', '浙江省', '杭州市', '自然光人像，记录你最松弛的样子'],
    [1012, '阿澈影像', '浙江省', '宁波市', '活动跟拍，当天出图'],
    [1019, '白夜摄影', '上海市', '上海市', '商业产品与空间摄影'],
    [1024, '山野镜头', '四川省', '成都市', '旅拍、婚礼与户外'],
    [1031, '小满相册', '江苏省', '苏州市', '亲子与家庭纪实'],
  ] as const
  for (const [id, title, province, city, personalSignature] of studios)
    photographers.add({ id, title, province, city, personalSignature })

  // Counts down so that the oldest visit, 175 hours ago, is added first. The visits at places 2
  // and 1, 14 and 7 hours ago, are left unread.
  for (let place = 25; place > 0; place--)
    tracks.add({ ownerId: 1001, visitorId: 1003 + place, time: now() - place * 7 * hour, isRead: place > 2 })

  // tellUser is given no time here, so the clock is set back around the call to date the message.
  asOf(now() - 3 * day, () =>
    tellUser(1001, {
      title: '欢迎来到 Orlimo',
      message: '完善名片后，朋友们更容易找到你。',
      jumpUrl: '/pages/card/cardEdit',
    }),
  )
  asOf(now() - day, () =>
    tellUser(1001, {
      title: '会员续费',
      message: '您的钻石会员可以提前续费，权益不间断。',
      businessType: 2,
      isJump: 1,
      jumpUrl: '/pages/vipSet/vipSet',
    }),
  )
  heldBack()
}

/** What waits for a review. */
function heldBack() {
  const author = users.existing(1001)
  const images = ['bucket://demo/photos/maple.jpg']
  // Each of the three publish calls has its own holdNext directly before it; keep the pairs
  // together when adding or moving one.
  holdNext(author)
  journalReview.publish({
    userId: 1001,
    content: '山里的枫叶红了，周末一起进山喝茶。',
    images,
    video: '',
    addressName: '杭州·九溪',
    time: now() - hour,
    goodsIds: [200101],
  })
  holdNext(author)
  demandReview.publish({
    circleId: 3001,
    userId: 1001,
    title: '',
    content: '寻找一位会写茶文化的撰稿人，长期合作。',
    images: [],
    goodsIds: [200101],
    time: now() - hour,
    topTime: 0,
    fixedTopTime: 0,
    isOvert: false,
  })
  holdNext(author)
  // The undefined id overrides the one copied from goods 200101, so the copy does not pose as the
  // existing goods.
  goodsReview.publish({ ...goods.existing(200101), id: undefined, title: '秋日桂花红茶礼盒' })
}

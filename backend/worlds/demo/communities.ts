/*
 * Seeds the communities with their members, chat, demands, courses, tips and sign-ins. Members
 * enter first, and the notices this leaves among the messages are moved back in time before any
 * chat is written. Most of the remaining content goes to community 3001, which is found by its id,
 * so the order of the plans matters. Times are counted back from now, so the demo looks recent
 * whenever it is seeded.
 */
import type { CircleMemberType, JoinAttribute } from '@/api/records/circle'
import { applications } from '../../circle-service/applications'
import { circles, enter, type StoredCircle } from '../../circle-service/circles'
import { courses } from '../../circle-service/courses'
import { demandPraises, newDemand } from '../../circle-service/demands'
import { messages } from '../../circle-service/messages'
import { signins } from '../../circle-service/signins'
import { tips } from '../../circle-service/tips'
import { masked } from '../../user-service/cards'
import { movePoints } from '../../user-service/points'
import { users } from '../../user-service/users'
import { asOf, day, hour, now } from '../../world'
import { cover, photo } from '../pictures'
import { idsFrom } from './people'

const minute = 60_000

/** The join form's fields as the app knows them. */
const presets: JoinAttribute[] = ['姓名', '联系电话', '公司/学校名称', '职位'].map((attributeName, place) => ({
  id: place + 1,
  attributeName,
}))

/** The owner's id first, then the members' as they came; a manager's has a minus. */
type Plan = [title: string, introduction: string, people: number[], settings?: Partial<StoredCircle>]

/**
 * The position gives the id, starting at 3001. The chat, courses and applications below name
 * communities by these ids, so new plans belong at the end.
 */
const plans: Plan[] = [
  [
    '岚山茶友会',
    '一群爱喝茶的人，每周六在龙井路 88 号试新茶。聊山场、聊工艺，也聊怎么把一款茶卖好。新朋友请先自我介绍，带一只自己的杯子来。',
    [1001, -1002, ...idsFrom(1004, 1034)],
    { cover: cover(1), isCardHome: 1 },
  ],
  [
    '城市影像漫步',
    '每月一条路线，边走边拍，回来一起选片。器材不重要，眼睛重要。进群请说说你想拍什么。',
    [1002, -1001, 1005, 1007, 1013, 1019, 1024, 1031, 1032, 1035],
    {
      joinType: 2,
      isJoinCircleInfo: 1,
      joinAttributes: [...presets, { id: 7, attributeName: '你常用的器材' }],
      cover: cover(8),
    },
  ],
  [
    '小店主理人俱乐部',
    '开店的人互相帮忙：选址、进货、定价、社群运营。每周一次复盘，老板们把账本摊开聊。',
    [1004, -1010, 1009, 1015, 1018, 1025, 1026, 1027, 1028, 1036],
    { joinType: 4, joinMoney: 9900, percentMoney: 2000, cover: cover(3) },
  ],
  [
    '长三角中小企业主经营交流与资源对接互助会',
    '只接受会员邀请。会员之间对接订单、场地与人才，每季度线下走访一家企业。',
    [1010, -1016, 1001, 1006, 1014, 1021, 1029, 1033],
    { joinType: 3, isShutupStatus: 1 },
  ],
  [
    '清音读书会',
    '一年读五十本书。每晚九点半开麦，读半小时，聊半小时。',
    [1003, -1013, 1001, 1002, 1017, 1022, 1023, 1034],
    { isDemandStatus: 1, cover: cover(5) },
  ],
  ['周末上山吧', '杭州周边徒步，强度写在公告里，不赶路，只看山。', [1012, 1007, 1020, 1024, 1002]],
  ['烘焙与咖啡研究所', '豆子、面粉、温度，和一点点耐心。', [1027, 1004, 1018, 1015]],
  ['亲子绘本共读', '每周一本绘本，大人孩子一起讲。', [1023, 1013, 1029, 1031]],
  ['独立设计师接单群', '接单、外包、版权与合同，互相推荐不抽成。', [1021, 1032, 1034, 1008, 1035]],
  ['跨境卖家避坑指南', '选品、物流、退货率，踩过的坑都写下来。', [1026, 1033, 1014, 1008]],
  ['莫干山民宿主理人', '淡季怎么活，旺季怎么忙，都在这里说。', [1025, 1018, 1028]],
  ['木作与器物', '一起做点能用三代人的东西。', [1028, 1009, 1036]],
  ['微光心理互助', '匿名倾听，不评判，不说教。', [1017, 1007, 1003]],
  ['纪录片观影团', '每周四晚上看一部，看完再散。', [1019, 1035, 1013]],
  ['果园直供团', '树上熟的才发货，坏果包赔。', [1036, 1027, 1004, 1015]],
  ['财税答疑室', '工作日晚上八点，老板们的账本问题集中答。', [1014, 1010, 1006]],
  ['音乐人录音棚', '配乐、混音、现场录音，互相听一耳朵。', [1024, 1031]],
  ['银龄书画社', '写字画画喝茶，慢慢来。', [1022, 1016]],
  ['力场晨练打卡', '六点半，操场见。', [1020, 1012, 1030]],
  ['法律小课堂', '合同里的坑，一次讲一个。', [1006, 1010, 1033]],
  ['花艺入门', '每周一束花，从剪根开始学。', [1015, 1009, 1023]],
  ['活动策划人', '场地、流程、主持，年会季互相救急。', [1031, 1021, 1002]],
  ['牙齿健康问答', '半年洗一次牙，其余的来这里问。', [1030, 1017]],
]

/** Who says what, so many minutes after the one before. */
type Line = [userId: number, minutes: number, type: 0 | 1 | 2 | 4 | 5 | 7 | 8, content: string, time?: number]

/**
 * Two of them, 1015 and 1024, answer the draw in the talk, so changing the winners means changing
 * those lines as well.
 */
const winners = [1015, 1024, 1031].map((id) => ({ id }))

/**
 * Told from the oldest line to the newest. A line with 0 minutes still comes 20 seconds after the
 * one before. For type 5 the content is a shop's id, and for type 8 the rank of the prize; both
 * are expanded when the line is stored.
 */
const talk: Line[] = [
  [1001, 0, 0, '今年的明前龙井到店了，周六下午两点试茶:[3]'],
  [1005, 4, 0, '报名！能带一位朋友吗？'],
  [1001, 1, 0, '欢迎，座位还有六个'],
  [1002, 9, 4, photo('sunrise')],
  [1002, 0, 0, '在茶山等到的日出，雾刚散'],
  [1019, 2, 0, '这张可以做春茶的封面了:[67]'],
  [1015, 30, 0, '我带花来，茶席上摆一束:[72]'],
  [1012, 6, 1, 'bucket://demo/sounds/voice1.mp3', 4],
  [1001, 2, 1, 'bucket://demo/sounds/voice2.mp3', 7],
  [1018, 55, 0, '试茶完去我店里吃手抓饭，提前说一声人数'],
  [1007, 1, 0, '算我一个'],
  [1020, 1, 0, '我也去:[1]'],
  [1004, 240, 5, '2002'],
  [1004, 0, 0, '咖啡豆到新货了，茶友价八五折'],
  [1002, 18, 2, 'bucket://demo/videos/lake.mp4', 8],
  [1016, 35, 0, '周六我把协会的审评杯带过来，大家盲评三款'],
  [1001, 1, 0, '太好了，谢谢钱会长:[68]'],
  [1021, 70, 0, '新包装的打样出来了，周六一起看看'],
  [1001, 600, 8, '一等奖'],
  [1015, 2, 0, '中奖了？谢谢群主:[77]'],
  [1024, 1, 0, '哈哈哈运气真好:[7]'],
  [1013, 90, 0, '有没有人想一起写一本茶山的小册子？'],
  [1035, 4, 0, '地质那一章可以交给我'],
  [1013, 1, 0, '就等这句话'],
  [1028, 25, 0, '茶桌做好了，榉木的，周六搬过来'],
  [1005, 600, 0, '刚喝了三泡，第二泡最甜'],
  [1001, 2, 0, '水温降到 85 度再试试'],
  [1036, 20, 4, photo('citrus')],
  [1036, 0, 0, '配茶的橙子，周六带一箱'],
  [1002, 3, 0, '周六的茶会还有两个位置'],
]

/**
 * The position matters: it sets how old a demand is and how many praises it has, and it picks the
 * one that is put on top and the one that is overt.
 */
const demandTexts: [userId: number, content: string, images: string[], title?: string][] = [
  [
    1021,
    '北岸设计接茶叶包装，三款打样免费，适合年产一吨以下的小茶园。',
    [photo('brushes')],
    '找一家愿意做长期包装的茶园',
  ],
  [1025, '莫干山六间房，四月平日价五折，茶友会组团可以包院子。', [photo('pavilion'), photo('forest'), photo('lake')]],
  [1033, '找会英语的茶艺师，五月去汉堡参展四天，差旅全包。', []],
  [1014, '免费帮三家小店看一次年度账，只收一壶好茶。', []],
  [1028, '榉木茶桌，1.6 米，可定做高度，工期三周。', [photo('architecture')]],
  [1036, '橙子、枇杷、杨梅，按季直发，适合做茶点。', [photo('citrus'), photo('fig')]],
  [1031, '新茶发布会需要主持和流程，可以聊聊。', []],
]

/**
 * The number chooses both the cover and the video, so lesson 3 shows cover(3) and plays
 * lesson3.mp4.
 */
const clip = (title: string, number: number, time: string) => ({
  title,
  cover: cover(number),
  video: `bucket://demo/videos/lesson${number}.mp4`,
  time,
  videoFileId: '',
})

/**
 * Every account without a membership level first receives 100 points; only then are the
 * communities built.
 */
export default function () {
  // Who isn't a member has enough to look around.
  for (const user of users.rows) if (!user.vipLevel) movePoints(user.id, 100, '新人礼包')
  plans.forEach(([title, circleIntroduce, [ownerId, ...others], settings], place) => {
    // The settings are spread last, so a plan can replace any field set before them.
    const circle = circles.add({ id: 3001 + place, title, circleIntroduce, ownerId, ...settings })
    // Everybody enters 60 days ago. An inviter of 0, as for the owner, means nobody brought them.
    const join = (id: number, type: CircleMemberType, inviter = 0) =>
      asOf(now() - 60 * day, () => enter(circle, users.existing(id), inviter, type))
    join(ownerId, 1)
    // Most are brought by the owner, some by another member. In the second community the member at
    // 3, 1013, comes through others[0], which is 1001, and the one at 6, 1031, through others[1],
    // 1005. Math.abs removes the minus that only marks managers.
    others.forEach((id, at) =>
      join(Math.abs(id), id < 0 ? 3 : 2, at % 3 ? ownerId : Math.abs(others[Math.floor(at / 4)])),
    )
  })
  // Must run before the talk is added: it changes the date of every message stored so far and
  // would move the chat back by two months as well.
  dateEntries()
  seedTalk()
  seedContent()
}

/** The notices about who came in are as old as the communities. */
function dateEntries() {
  // The first notice gets the full 60 days and each further one is an hour younger, which keeps
  // them in the order they were added.
  messages.rows.forEach((message, place) => (message.createTime = now() - 60 * day + place * hour))
}

function seedTalk() {
  // The last line has just been said.
  let time = now() - talk.reduce((sum, [, minutes]) => sum + minutes * minute + 20_000, 0) - 30_000
  for (const [userId, minutes, type, content, seconds] of talk) {
    // The extra 20 seconds were also counted when the starting time was worked out. Both have to
    // stay equal for the last line to land 30 seconds before now.
    time += minutes * minute + 20_000
    // Shop cards and draws are stored as JSON, everything else as it stands in the talk. '2002'
    // becomes an object with the sender's id and shopId 2002 as a number.
    const told =
      type === 5 ? JSON.stringify({ userId, shopId: Number(content) }) : type === 8 ? luckDraw(content) : content
    // Only the voice and video lines have seconds; for the others `time` is undefined.
    messages.add({ circleId: 3001, userId, type, content: told, time: seconds, createTime: time })
  }
  const say = (circleId: number, userId: number, ago: number, content: string) =>
    messages.add({ circleId, userId, type: 0, content, createTime: now() - ago })
  say(3002, 1002, 2 * hour, '下周日走苏州河，早上七点集合')
  say(3003, 1004, 5 * hour, '今晚八点复盘，带上你们的流水')
  say(3004, 1010, 26 * hour, '本季度走访名单已经定了，请看圈子')
  say(3005, 1003, 12 * hour, '今晚读第七章，九点半见')
}

/**
 * Reads the winners' names and faces from the accounts when it is called, so they match the people
 * seeded. Phone numbers go into the message only in masked form.
 */
const luckDraw = (ranking: string) =>
  JSON.stringify({
    ranking,
    winUserlist: winners.map(({ id }) => {
      const { face, name: userName, phone } = users.existing(id)
      return { face, userName, phone: masked(phone) }
    }),
  })

function seedContent() {
  const circle = circles.existing(3001)
  demandTexts.forEach(([userId, content, images, title = ''], place) => {
    // Demands are nine hours apart, starting an hour ago. The fourth is 28 hours old and was put
    // on top 24 hours ago, so that happened after it was written.
    const demand = newDemand({
      circleId: circle.id,
      userId,
      title,
      content,
      images,
      time: now() - (place * 9 + 1) * hour,
      topTime: place === 3 ? now() - day : 0,
      isOvert: place === 1,
    })
    // Falls from 23 to 5 over the seven demands. A ninth demand would bring it below zero.
    demandPraises.addStrangers(demand, 23 - place * 3)
  })
  // Belongs to another community, so 3001 isn't the only one with a demand.
  newDemand({
    circleId: 3003,
    userId: 1009,
    content: '找同城的小店一起拼物流，一天二十单以上可以谈到底价。',
    time: now() - 8 * hour,
    isOvert: true,
  })

  // What the courses share. It is spread first in each of them, so that a price, another community
  // or isExtension given afterwards takes effect.
  const course = { circleId: circle.id, chargeMoney: 0, isExtension: false }
  // Durations run from 00:02:15 to 00:07:15. The zero before the minutes is fixed, so the pattern
  // holds for eight lessons at most.
  const lessons = ['认识一片叶子', '杀青与炒制', '水温与茶具', '盲评三款龙井', '怎么讲一款茶', '开一场小茶会'].map(
    (title, at) => clip(title, at + 1, `00:0${at + 2}:15`),
  )
  // The only course that keeps the chargeMoney of 0; the others set both a chargeType and an
  // amount.
  courses.add({
    ...course,
    title: '手机拍好一杯茶',
    describe: '四个机位，一扇窗。',
    cover: cover(2),
    chargeType: 0,
    courseNodes: lessons.slice(0, 2),
  })
  courses.add({
    ...course,
    title: '茶馆经营十二讲',
    describe: '从选址到会员。',
    cover: cover(3),
    chargeType: 2,
    chargeMoney: 19900,
    courseNodes: lessons.slice(2, 5),
  })
  courses.add({
    ...course,
    title: '从一片叶子到一杯茶',
    describe: '六节课，从茶山讲到茶席。',
    cover: cover(1),
    chargeType: 1,
    chargeMoney: 9900,
    isExtension: true,
    courseNodes: lessons,
  })
  courses.add({
    ...course,
    circleId: 3003,
    title: '小店也能做好的社群运营课',
    describe: '十二讲从零开始。',
    cover: cover(4),
    chargeType: 2,
    chargeMoney: 12900,
    isExtension: true,
    courseNodes: lessons.slice(0, 3),
  })

  const tippers = [1010, 1016, 1033, 1005, 1021, 1014]
  // The amounts are matched to the tippers by position, so both lists need the same length. The
  // tips are 31 hours apart, from 186 hours ago to 31.
  tippers.forEach((userId, at) =>
    tips.add({
      userId,
      ownerId: 1001,
      circleId: circle.id,
      albumId: 0,
      amount: [20000, 10000, 6600, 5000, 2000, 500][at],
      time: now() - (tippers.length - at) * 31 * hour,
    }),
  )
  // Counts down so that the oldest sign-in is stored first, and stops at one day ago, which leaves
  // today open.
  for (let ago = 30; ago > 0; ago--) {
    for (const userId of [1002, 1005, 1015, 1019, 1024]) {
      // Leaves gaps that are the same on each seeding. For 1002 the remainder equals that of
      // `ago`, so five days ago gives 5 and is skipped, as is six days ago. 1015 is divisible by 7
      // and so signs in every day.
      if ((ago * userId) % 7 < 5) signins.add({ circleId: circle.id, userId, time: now() - ago * day })
    }
  }
  // The applicant isn't among the members of 3002 in the plans, while 1005, named as the one who
  // brought them, is.
  applications.add({
    circleId: 3002,
    userId: 1015,
    content: '想学怎么拍花',
    importUserId: 1005,
    time: now() - 5 * hour,
  })
}

/*
 * Creates 180 plain users and spreads them over two communities: most become members of 3001 and
 * of the new 3101, and the last five apply to 3101. The founders of 3101 enter through the regular
 * call under an old clock, while the crowd is written straight into the member table with
 * staggered join times. A paid join order by user 1002 for community 3003 closes the seed.
 */
import { presetFields } from '@/lib/association/joinForm'
import { applications, joinAnswers } from '../../circle-service/applications'
import { circles, enter, members } from '../../circle-service/circles'
import { joinOrders } from '../../circle-service/joinOrders'
import { placeOrder, settle } from '../../order-service/orders'
import { newUser, users, userWithPhone, type User } from '../../user-service/users'
import { asOf, day, hour, now } from '../../world'

export const after = ['communities']

/**
 * Spreading the string gives twenty separate surnames, the number that the modulo in crowd relies
 * on.
 */
const surnames = [...'王李张刘陈杨赵黄周吴徐孙胡朱高林何郭马罗']
const women = ['静怡', '雨桐', '思琪', '佳慧', '晓燕', '梦洁', '雅婷', '春梅', '若兰']
const men = ['志强', '浩然', '俊杰', '建国', '子轩', '海涛', '文博', '宏伟', '嘉诚']
const jobs = ['茶艺师', '采购经理', '设计师', '老师', '店主', '销售总监', '工程师', '自由职业', '会计', '导游', '医生']

/** Those whom a large community has besides the ones that everybody knows. */
const crowd = () =>
  Array.from({ length: 180 }, (_, at) => {
    const isWoman = at % 2 === 0
    // Each surname meets nine given names, shifted by one for each block of twenty, so all 180
    // names differ. For at = 21 that is 李 with men[2], 李俊杰. Surnames at even places go to women
    // and those at odd places to men; a crowd beyond 180 would repeat names.
    const name = surnames[at % 20] + (isWoman ? women : men)[(Math.floor(at / 20) + (at % 20)) % 9]
    // Women cycle through pictures 1 to 18 and men through 19 to 36.
    const face = `bucket://demo/people/${isWoman ? 1 + ((at / 2) % 18) : 19 + (((at - 1) / 2) % 18)}.png`
    // Runs from 13910001001 to 13910001180. The staff seed finds these people again by the prefix
    // 1391000.
    const phone = `1391000${1001 + at}`
    // A phone number that is already registered gives back its user, so no second account is made
    // for it.
    return userWithPhone(phone) ?? newUser({ phone, name, face, job: jobs[at % 11], registerState: 1 })
  })

/** They came long ago, without a word in the chat. */
const admit = (circleId: number, people: User[]) =>
  people.forEach(({ id: userId }, at) =>
    members.add({ circleId, userId, type: 2, joinTime: now() - (40 + at) * day, importUserId: at % 4 ? 0 : 1001 }),
  )

export default function () {
  const people = crowd()
  // One of them is large enough to be promoted, the other lacks a single member.
  admit(3001, people.slice(0, 170))
  const circle = circles.add({
    id: 3101,
    title: '明前茶预订会',
    ownerId: 1001,
    joinType: 2,
    isJoinCircleInfo: 1,
    cover: 'bucket://demo/covers/2.jpg',
    circleIntroduce: '每年三月开始预订，炒好当天发货。进群请说说你喝茶的习惯，方便我们留合适的批次。',
    joinAttributes: [presetFields[0], presetFields[1], { id: 7, attributeName: '一年大约喝多少茶' }],
  })
  // The owner enters first, with type 1; 1016 gets type 3 and the other two type 2. At 300 days
  // this lies before the earliest join time that admit sets for this circle, 233 days ago.
  asOf(now() - 300 * day, () => {
    enter(circle, users.existing(1001), 0, 1)
    for (const id of [1016, 1005, 1027]) enter(circle, users.existing(id), 1001, id === 1016 ? 3 : 2)
  })
  // 1027 is left out for having entered above. The 19 neighbours, 175 of the crowd, the four
  // founders and the one admitted applicant make 199 members.
  const neighbours = users.rows.filter(({ id }) => id > 1016 && id < 1037 && id !== 1027)
  admit(circle.id, [...neighbours, ...people.slice(0, 175)])
  seedApplications(circle.id, people.slice(175))

  // Whoever paid a few hours ago can still have the price back.
  const user = users.existing(1002)
  const { joinMoney: price, percentMoney: reward } = circles.existing(3003)
  asOf(now() - 5 * hour, () => {
    const bought = { price, reward, circleId: 3003, importUserId: 1004, memberId: 0, isPaidBack: false }
    settle(placeOrder(joinOrders, user, 'xcx', bought).orderNum)
  })
}

/** Why they want to get in, how much tea they drink, and what became of it. */
const requests: [reason: string, amount: string, state?: 0 | 1][] = [
  ['朋友送过一罐你们的龙井，想自己订', '两斤左右'],
  ['公司每年春天要给客户送茶', '二十斤，分四十份'],
  ['想学着分辨头采和二采', '刚开始喝'],
  ['', '没有统计过', 0],
  ['做茶具的，想和大家多交流', '五斤', 1],
]

function seedApplications(circleId: number, people: User[]) {
  requests.forEach(([content, amount, state], at) => {
    const { id: userId, name, phone } = people[at]
    // Applications arrive seven hours apart, from 35 hours ago to 7 hours ago. The first three
    // carry no state.
    applications.add({ circleId, userId, content, importUserId: 0, time: now() - (5 - at) * 7 * hour, state })
    // The keys become attribute names, so the last one has to match the question that the circle
    // asks word for word.
    const answers = { 姓名: name, 联系电话: phone, 一年大约喝多少茶: amount }
    joinAnswers.add({
      circleId,
      userId,
      answers: Object.entries(answers).map(([attributeName, attributeValue]) => ({ attributeName, attributeValue })),
    })
  })
  // Person 4 belongs to the request with state 1, and enters at the time of that application, 7
  // hours ago.
  asOf(now() - 7 * hour, () => enter(circles.existing(circleId), people[4]))
}

/*
 * Seeds adverts of the first account and of two others, then the views they have had. A plan holds
 * the advert's own fields plus `seen`, which is split off before storing. Strangers are added as a
 * bare number, while known viewers are real accounts exposed one at a time, each at its own moment
 * in the past.
 */
import { adverts, expose, exposeToStrangers } from '../../advert-service/adverts'
import { goods } from '../../goods-service/goods'
import { users } from '../../user-service/users'
import { asOf, hour, now } from '../../world'
import { cover, photo } from '../pictures'

export const after = ['goods']

type Plan = Partial<(typeof adverts.rows)[number]> & {
  content: string
  /** So many of those whom everybody knows have seen it, and so many others. */
  seen?: [known: number, strangers: number]
}

/**
 * Spread into a plan to set the outcome of its review. A plan with neither this nor a rejection
 * leaves examineStatus to the store.
 */
const approved = { examineStatus: 1 as const }
const rejected = (examineRefuseContent: string) => ({ examineStatus: 2 as const, examineRefuseContent })

/** The first account's, of both kinds in every state; the latest ones last. */
const own: Plan[] = [
  { content: '去年秋天的桂花乌龙，最后三十盒。', image: cover(6), ...approved, seen: [12, 488] },
  { content: '一只温润的木梳，送给妈妈。', goodsId: 200107, exposureNum: 100, ...approved, seen: [9, 91] },
  { content: '全城最低价！错过再等一年！', image: photo('cups'), ...rejected('请勿使用“最低价”等绝对化用语') },
  { content: '喝了就不失眠的花蜜。', goodsId: 200102, ...rejected('食品广告不能宣传疗效') },
  {
    content: '春茶上新，龙井路 88 号现场试喝，周六下午两点开始，座位有限。',
    image: cover(1),
    ...approved,
    seen: [27, 93],
  },
  { content: '今年的明前龙井，核心产区，手工炒制。', goodsId: 200101, exposureNum: 320, ...approved, seen: [8, 40] },
  { content: '茶山一日行：采茶、炒茶、在竹林里吃午饭。', image: photo('pavilion'), ...approved },
  { content: '手作青瓷，一只杯子配一种茶。', goodsId: 200103, ...approved },
  { content: '周三夜场茶席，八个座位，只聊天，不卖茶。', image: photo('forest') },
  { content: '把喝过的茶记下来：附六十张品茶笔记页。', goodsId: 200105 },
]

const others: Plan[] = [
  { userId: 1004, content: '每周三新鲜烘焙，下单当天发货。', goodsId: 200201, ...approved, seen: [6, 210] },
  {
    userId: 1003,
    content: '清音读书会招新：一年五十本，每晚读半小时。',
    image: photo('city-night'),
    ...approved,
    seen: [4, 160],
  },
]

export default function () {
  // A kept world may have deleted some of the goods.
  const plans = [...own, ...others].filter(({ goodsId }) => !goodsId || goods.get(goodsId))
  plans.forEach(({ seen: [known, strangers] = [0, 0], ...plan }, place) => {
    // The defaults come first, so a plan may name another owner or exposure. The planned views of
    // the first two adverts just reach their exposureNum: 12 + 488 is 500, the default, and 9 + 91
    // is 100.
    const advert = adverts.add({ userId: 1001, packageId: 1, exposureNum: 500, ...plan })
    if (strangers) exposeToStrangers(advert, strangers)
    // Neither the advert's owner nor the two demo accounts 1001 and 1002 count as viewers.
    const viewers = users.rows.filter(({ id }) => id !== advert.userId && id > 1002).slice(0, known)
    // Adverts follow each other seven hours apart and viewers six minutes apart. With all twelve
    // plans, the fifth is first seen 56 hours ago and by its 27th viewer 2.6 hours later, well
    // before the sixth begins.
    viewers.forEach((viewer, at) =>
      asOf(now() - (plans.length - place) * 7 * hour + at * 0.1 * hour, () => expose(advert, viewer)),
    )
  })
}

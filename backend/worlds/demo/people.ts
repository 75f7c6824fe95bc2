/*
 * Registers the demo accounts from a table of people, then one more account with hardly any data.
 * A person's place in the table decides the id, the phone number, the age of the account and the
 * counts of likes, collectors and forwards, so earlier people look older and more popular. Other
 * seeds refer to these people by id number, so new rows belong at the end: one put in the middle
 * would shift everybody after it.
 */
import type { CardVideo, StaffLevel, VipLevel } from '@/api/records/user'
import { cardBackgrounds } from '../../user-service/cardBackgrounds'
import { cardLikes, collectedCards, hashPassword, newUser } from '../../user-service/users'
import { day, now } from '../../world'

/** Ids that follow on one another, as the people's do. */
export const idsFrom = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, place) => first + place)

/** The password of every demo account. */
export const demoPassword = 'orlimo123'

/**
 * What is left of this record after face and cardBackgroundId is spread over the new user as it
 * is, so the field names have to be those of the user record.
 */
interface Person {
  /** Portraits 1 to 18 show women, 19 to 36 men. */
  face: number
  /**
   * Left out, it counts as 0 when isVipExpire is worked out, and no level is passed on to newUser.
   */
  vipLevel?: VipLevel
  /** The membership of that level has run out. */
  vipExpireLevel?: VipLevel
  staffLevel?: StaffLevel
  /**
   * Has to be the id of a shop from the shops seed, such as 2001.
   */
  subjectionShopId?: number
  /**
   * Falls back to 21 when left out. It has to exist among the card backgrounds, as the lookup of
   * its url has no fallback.
   */
  cardBackgroundId?: number
  address?: string
  email?: string
  videoVos?: CardVideo[]
}

/** Name, job, company, signature. Their ids count from 1001. */
const people: [string, string, string, string, Person][] = [
  [
    '林晓岚',
    '创始人',
    '岚山茶业',
    '把一座山的春天，装进一只茶罐。',
    {
      face: 1,
      vipLevel: 3,
      cardBackgroundId: 25,
      address: '浙江省杭州市西湖区龙井路 88 号',
      email: 'xiaolan@lanshan.example',
      videoVos: [{ type: 0, url: 'bucket://demo/videos/tea.mp4', cover: 'bucket://demo/videos/tea.jpg' }],
    },
  ],
  [
    '周明远',
    '摄影师',
    '远方影像工作室',
    '会议、婚礼、纪实摄影，照片当天交付。',
    { face: 19, cardBackgroundId: 23, address: '上海市徐汇区武康路 376 号', email: 'zhou@yuanfang.example' },
  ],
  ['苏婉清', '首席讲师', '清音读书会', '一年读五十本书，和你慢慢聊。', { face: 2, vipLevel: 2, cardBackgroundId: 30 }],
  ['陈嘉禾', '店主', '禾木咖啡', '自家烘焙，每周三到货。', { face: 20, vipLevel: 3, cardBackgroundId: 18 }],
  ['何雨桐', '产品经理', '云栖科技', '做少一点，做好一点。', { face: 3, vipLevel: 1, cardBackgroundId: 24 }],
  ['赵子谦', '合伙人', '青衡律师事务所', '合同、股权、知识产权。', { face: 21, vipLevel: 2, cardBackgroundId: 25 }],
  ['沈若溪', '瑜伽教练', '溪谷瑜伽', '先把呼吸放慢。', { face: 4, vipLevel: 1, cardBackgroundId: 26 }],
  ['吴思远', '全栈工程师', '拾光软件', '小程序与网站开发，欢迎聊需求。', { face: 22, cardBackgroundId: 16 }],
  ['江南絮', '非遗传承人', '絮语染坊', '蓝染手艺第四代。', { face: 5, vipLevel: 2, cardBackgroundId: 17 }],
  ['孙立群', '董事长', '群力建材', '诚信经营二十八年。', { face: 23, vipLevel: 3, cardBackgroundId: 21 }],
  ['顾念安', '店长助理', '岚山茶业', '喝茶找我，有问必答。', { face: 6, staffLevel: 1, subjectionShopId: 2001 }],
  ['马骁', '越野跑领队', '山野社', '周末一起上山吧！', { face: 24, vipLevel: 1, cardBackgroundId: 27 }],
  ['罗书瑶', '编辑', '南风出版', '好故事永远缺一个读者。', { face: 7, cardBackgroundId: 28 }],
  ['郑凯文', '财务顾问', '明账财税', '让老板看得懂报表。', { face: 25, vipLevel: 2, cardBackgroundId: 24 }],
  ['白芷', '花艺师', '芷间花事', '每周一束，准时开放。', { face: 8, vipLevel: 1, cardBackgroundId: 29 }],
  ['钱伯年', '会长', '杭州茶文化促进会', '以茶会友。', { face: 26, vipLevel: 3, cardBackgroundId: 30 }],
  ['宋知微', '心理咨询师', '微光心理', '你可以慢慢说。', { face: 9, vipExpireLevel: 1, cardBackgroundId: 29 }],
  ['阿木提江', '主厨', '丝路小馆', '想吃手抓饭，提前一天说。', { face: 27, vipLevel: 1, cardBackgroundId: 26 }],
  ['叶青', '纪录片导演', '慢镜头', '记录普通人的一天。', { face: 10, vipLevel: 2, cardBackgroundId: 18 }],
  ['刘天佑', '健身教练', '力场健身', '先动起来，再谈计划。', { face: 28, cardBackgroundId: 23 }],
  ['欧阳雪', '品牌总监', '北岸设计', '品牌视觉、包装、展陈。', { face: 11, vipLevel: 2, cardBackgroundId: 28 }],
  ['黄伯文', '退休教师', '银龄书画社', '活到老，写到老。', { face: 29, cardBackgroundId: 30 }],
  [
    '许愿',
    '儿童绘本作者',
    '愿望树工作室',
    '给孩子讲一个不赶时间的故事。',
    { face: 12, vipLevel: 1, cardBackgroundId: 29 },
  ],
  ['韩冬', '音乐制作人', '冬眠录音棚', '配乐、混音、现场录音。', { face: 30, cardBackgroundId: 16 }],
  ['谢云舒', '民宿主理人', '云舒小院', '莫干山脚下，六间房。', { face: 13, vipLevel: 2, cardBackgroundId: 27 }],
  ['高朗', '跨境电商运营', '朗程贸易', '把好东西卖到更远的地方。', { face: 31, vipLevel: 1, cardBackgroundId: 25 }],
  ['方糖', '甜品师', '糖纸烘焙', '少糖，多开心。', { face: 14, vipLevel: 1, cardBackgroundId: 26 }],
  ['魏长河', '木匠', '长河木作', '一把椅子能坐三代人。', { face: 32, vipLevel: 2, cardBackgroundId: 30 }],
  ['唐棠', '人力资源总监', '汇川人才', '合适比优秀更重要。', { face: 15, cardBackgroundId: 24 }],
  ['邓博', '牙科医生', '博雅口腔', '半年洗一次牙。', { face: 33, vipLevel: 1, cardBackgroundId: 27 }],
  ['秦月', '主持人', '月半活动策划', '年会、发布会、婚礼主持。', { face: 16, vipLevel: 1, cardBackgroundId: 17 }],
  ['丁一', '插画师', '一页画室', '接头像、绘本、品牌插画。', { face: 34, cardBackgroundId: 28 }],
  ['傅雅琴', '国际贸易经理', '安澜进出口', '外贸十五年，走过四十国。', { face: 17, vipLevel: 2, cardBackgroundId: 21 }],
  ['石敬川', '地质学教授', '江城大学', '石头里有时间。', { face: 35, cardBackgroundId: 25 }],
  ['夏小满', '短视频编导', '满格传媒', '三秒抓住你。', { face: 18, vipLevel: 1, cardBackgroundId: 29 }],
  ['牛大力', '果园主', '大力果园', '树上熟的才好吃。', { face: 36, vipLevel: 1, cardBackgroundId: 26 }],
]

/** The accounts to try the app with; the third one has nothing yet. */
const phones = ['13800000001', '13800000002']
const newcomer = '13800000003'

export default function () {
  // Hashed once and shared, since all demo accounts have the same password.
  const passwordHash = hashPassword(demoPassword)
  people.forEach(([name, job, company, personalSignature, { face, cardBackgroundId = 21, ...person }], index) => {
    // These defaults serve the expiry flag below; the spread of person still passes on just what
    // the table gives.
    const { vipLevel = 0, vipExpireLevel = 0 } = person
    // The first person registered 324 days ago, and each next one nine days less 47 minutes later,
    // which also varies the time of day. The expiry flag is 0 with a running level, 1 with a
    // lapsed one and -1 with neither. The first two people have the phone numbers listed above;
    // the third gets 13800001003. Person is spread last, so its fields win over those set here.
    const user = newUser({
      id: 1001 + index,
      phone: phones[index] ?? `1380000${1001 + index}`,
      passwordHash,
      registerState: 1,
      name,
      job,
      company,
      personalSignature,
      face: `bucket://demo/people/${face}.png`,
      registerTime: now() - (people.length - index) * 9 * day - index * 47 * 60_000,
      cardBackgroundId,
      cardBackgroundUrl: cardBackgrounds.find(({ id }) => id === cardBackgroundId)!.url,
      forwardNum: 131 - index * 3,
      isVipExpire: vipLevel ? 0 : vipExpireLevel ? 1 : -1,
      ...person,
    })
    // Likes fall by seven per person, from 286 to 41 for the last of the 36. They would drop below
    // zero from the 42nd person on, before the collectors and forwards do.
    cardLikes.addStrangers(user, 286 - index * 7)
    collectedCards.addStrangers(user, 94 - index * 2)
  })
  // Comes after the table, when the fixed ids from 1001 to 1036 are taken, and gets no id of its
  // own here.
  newUser({ phone: newcomer, passwordHash, registerState: 1, name: '陈小满', job: '游客' })
}

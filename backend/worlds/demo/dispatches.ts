import type { DispatchDemandType, OrderTakingStatus } from '@/api/records/dispatch'
import { awaitEnd, close, dispatches, enrolments, settle, views } from '../../bespoke-service/dispatches'
import { offers, offersOf } from '../../bespoke-service/offers'
import { regionIn } from '../../regions'
import { dayOf, timeOf } from '../../time'
import { users } from '../../user-service/users'
import { day, hour, now } from '../../world'
import { register } from './wallet'
import { photo } from '../pictures'

export const after = ['wallet']

/** All but those whom the wallet has registered already. */
const certified = idsFrom(1001, 1036).filter((id) => ![1001, 1004, 1009, 1010].includes(id))

const evening = (...numbers: number[]) =>
  numbers.map((number) => `bucket://demo/event/${String(number).padStart(2, '0')}.jpg`)

/** What providers are good at, their case, its pictures, their price in yuan, and why to choose them. */
const talents: Record<DispatchDemandType, [string, string, string[], number, string][]> = {
  1: [
    [
      '茶饮、文旅招商',
      '为三场城市茶会找到十二家联合品牌，现场签约七家。',
      evening(1, 4, 8),
      6800,
      '有现成的品牌资源，先出名单再收费。',
    ],
    ['产业园区招商', '协助两处园区完成开园招商，入驻率九成。', evening(12, 16), 9800, '熟悉本地企业，能约到决策人。'],
  ],
  2: [
    [
      '年会、发布会',
      '八百人年会，从方案到撤场三周完成。',
      evening(5, 10, 17, 20),
      5600,
      '流程表精确到分钟，预算不超。',
    ],
    ['沙龙、读书会', '连续两年每月一场读书会，场场满座。', evening(2, 13), 2600, '小场地也能做出氛围。'],
  ],
  3: [
    [
      '会议、年会跟拍',
      '两百人新品发布会，照片五分钟内上传相册，当晚交付精修五十张。',
      evening(1, 8, 17, 24, 30, 36),
      1200,
      '双机位，自带网络，现场不断流。',
    ],
    ['婚礼、家庭聚会', '草坪婚礼全程跟拍，宾客边看边下载。', evening(4, 10, 20), 980, '话不多，抓拍自然。'],
    ['展会、论坛', '三天行业论坛，四个分会场同步直播。', evening(12, 16, 28, 31), 1500, '有助理，临时加场也接得住。'],
  ],
  4: [
    ['人像精修、调色', '一场年会两百张，隔天早上全部交付。', evening(15, 21, 26), 380, '保留皮肤质感，不过度磨皮。'],
    [
      '商品图、茶具静物',
      '茶器图录六十件，统一背景和光线。',
      [photo('cups'), photo('lake')],
      560,
      '颜色准，可以对着实物校。',
    ],
  ],
  5: [
    ['社群运营、裂变活动', '茶友会从八十人做到六百人，月复购三成。', evening(2, 5), 4200, '每周给数据，每月复盘。'],
    ['会员体系', '为咖啡馆设计会员日，老客回店多了一倍。', evening(13, 27), 3600, '先聊清楚客人是谁，再动手。'],
  ],
  6: [
    ['灯光、稳定器租赁', '为纪录片剧组提供两周灯光和收音设备。', evening(6, 9), 800, '送货上门，现场调好再走。'],
    ['相机、镜头租赁', '论坛四台机身、八支镜头，当天送到。', evening(3, 18), 650, '设备每次检查，另带一台备机。'],
  ],
}

function offerOf(userId: number, demandType: DispatchDemandType) {
  const known = offersOf({ id: userId }).find((offer) => offer.demandType === demandType)
  if (known) return known
  const choice = talents[demandType]
  const [great, caseContent, caseImg, price, recommendReason] = choice[userId % choice.length]
  const quotationAmount = (price + (userId % 7) * 20) * 100
  return offers.add({ userId, demandType, great, caseContent, caseImg, quotationAmount, recommendReason })
}

type Demand = [
  userId: number,
  type: DispatchDemandType,
  title: string,
  text: string,
  place: string,
  budget: [number, number],
  seats: number,
  /** How many days ahead it begins, from when to when. */
  time: [ahead: number, from: number, to: number],
]

function publish([userId, demandType, title, describeContent, place, budget, seatNum, [ahead, from, to]]: Demand) {
  const [cityName, ...address] = place.split(' ')
  const start = timeOf(`${dayOf(now() + ahead * day)} 00:00:00`)
  const dispatch = dispatches.add({
    userId,
    demandType,
    title,
    describeContent,
    cityName,
    provinceName: regionIn(cityName, 1)!.label,
    address: address.join(' '),
    budgetStart: budget[0] * 100,
    budgetEnd: budget[1] * 100,
    seatNum,
    startTime: start + from * hour,
    endTime: start + to * hour,
    createTime: Math.min(now(), start) - (2 + (userId % 5)) * day,
  })
  views.addStrangers(dispatch, 20 + ((userId * 37) % 260))
  return dispatch
}

type Dispatch = ReturnType<typeof publish>

const enrol = (dispatch: Dispatch, userIds: number[], status: OrderTakingStatus = 0) =>
  userIds
    .filter((userId) => userId !== dispatch.userId)
    .forEach((userId) =>
      enrolments.add({
        dispatchId: dispatch.id,
        userId,
        offerId: offerOf(userId, dispatch.demandType).id,
        status,
      }),
    )

/** For companies, members with a registration enrol. */
const whoMay = ({ demandType }: Dispatch) =>
  certified.filter((id) => ![1, 2, 5].includes(demandType) || users.existing(id).vipLevel > 0)

const open: Demand[] = [
  [
    1012,
    3,
    '周末越野赛终点跟拍',
    '六十名选手，从上午九点到下午两点，拍冲线和颁奖。山里信号一般，请自带网络。',
    '杭州市 西湖区梅家坞游客中心',
    [600, 900],
    1,
    [2, 8, 15],
  ],
  [
    1021,
    2,
    '品牌新店开业活动',
    '三百平方米的新店，请来五十位老客人。要有暖场、剪彩和一段小演出，主持人我们自己有。',
    '上海市 徐汇区安福路 201 号',
    [5000, 8000],
    1,
    [9, 13, 18],
  ],
  [
    1015,
    4,
    '花艺作品集精修',
    '八十张花束照片，统一色调，背景去杂物。样片可以先发给你看。',
    '杭州市 上城区南宋御街 33 号',
    [400, 600],
    1,
    [4, 9, 18],
  ],
  [
    1005,
    3,
    '产品发布会照片直播',
    '两百人到场，需要边拍边传，当晚交付精修三十张。会场有网线。',
    '杭州市 余杭区文一西路 998 号',
    [1000, 1600],
    2,
    [5, 13, 18],
  ],
  [
    1018,
    5,
    '餐馆会员群运营',
    '有四百多位老客在群里，想做每周新菜和生日提醒，请先给一页方案。',
    '成都市 锦江区东大街 88 号',
    [3000, 4500],
    1,
    [7, 9, 18],
  ],
  [
    1025,
    1,
    '民宿联名品牌招募',
    '莫干山六间房，想找茶、香、陶器品牌一起布置主题房，长期展示。',
    '湖州市 德清县莫干山镇劳岭村',
    [3000, 6000],
    1,
    [12, 9, 18],
  ],
  [
    1019,
    6,
    '纪录片拍摄灯光租赁',
    '需要两盏 300 瓦常亮灯、一套无线领夹麦，租三天，送到片场。',
    '北京市 朝阳区酒仙桥路 4 号',
    [800, 1500],
    1,
    [3, 8, 20],
  ],
  [
    1003,
    3,
    '城市读书会十周年聚会暨新书分享会照片直播',
    '一百位书友，下午四小时。多拍交流的瞬间，少拍合影。',
    '南京市 玄武区太平北路 1 号',
    [700, 1000],
    1,
    [6, 13, 17],
  ],
  [
    1007,
    2,
    '瑜伽工作坊两日营',
    '三十人，住宿已订。需要两天的流程、签到和晚间分享会。',
    '苏州市 吴中区东山镇莫厘路 6 号',
    [2500, 4000],
    1,
    [16, 9, 18],
  ],
  [
    1035,
    3,
    '短视频训练营结营仪式',
    '四十位学员，想要每人一张舞台照，现场就能下载。',
    '广州市 天河区体育西路 103 号',
    [500, 800],
    1,
    [8, 14, 17],
  ],
  [
    1024,
    4,
    '专辑封面人像修图',
    '十二张棚拍人像，偏冷色，保留胶片颗粒。',
    '北京市 东城区五道营胡同 12 号',
    [300, 500],
    1,
    [3, 10, 18],
  ],
  [
    1031,
    3,
    '婚礼当天双机位直播',
    '草坪婚礼，一百二十位宾客。一位跟新人，一位拍宾客，晚上八点结束。',
    '杭州市 西湖区杨公堤 18 号',
    [1500, 2600],
    2,
    [11, 9, 20],
  ],
  [
    1026,
    5,
    '跨境店铺社群冷启动',
    '第一批种子用户两百人，需要三周的内容计划和每日答疑。',
    '深圳市 南山区科苑南路 3099 号',
    [4000, 6000],
    2,
    [10, 9, 18],
  ],
  [
    1016,
    1,
    '茶文化周展位招商',
    '三十个展位，优先茶器、茶点和手作品牌。按成交数结算，底薪另谈。',
    '杭州市 西湖区龙井路 88 号',
    [8000, 15000],
    2,
    [20, 9, 17],
  ],
  [
    1014,
    2,
    '财税沙龙承办',
    '五十位老板，下午茶形式。需要场地布置、签到和茶歇，嘉宾已定。',
    '武汉市 武昌区中北路 109 号',
    [3000, 5000],
    1,
    [13, 14, 17],
  ],
  [
    1028,
    6,
    '木作教学拍摄设备',
    '两台相机加俯拍支架，租一周，最好能教我们怎么用。',
    '西安市 碑林区顺城南路 26 号',
    [600, 1200],
    1,
    [5, 9, 18],
  ],
  [
    1023,
    4,
    '绘本原画扫描修色',
    '三十二页水彩原画，颜色要贴近纸稿，交付印刷用文件。',
    '南京市 鼓楼区颐和路 15 号',
    [600, 1000],
    1,
    [6, 9, 18],
  ],
  [
    1027,
    3,
    '甜品店周年派对',
    '六十平方米的小店，灯光偏暗。拍甜品，也拍排队的客人。',
    '上海市 静安区愚园路 361 号',
    [400, 700],
    1,
    [4, 15, 20],
  ],
  [
    1033,
    1,
    '进出口商会赞助招募',
    '年会需要三家冠名和十家礼品赞助，有往届资料可以看。',
    '宁波市 江北区老外滩 9 号',
    [6000, 10000],
    1,
    [25, 9, 18],
  ],
  [
    1008,
    3,
    '开发者大会分会场直播',
    '两个分会场同时进行，每场一位，照片按场次分组。',
    '深圳市 福田区福华三路 111 号',
    [1200, 1800],
    2,
    [14, 9, 18],
  ],
  [
    1036,
    5,
    '果园认养群运营',
    '五百棵果树，每棵有一位主人。每周发生长照片，回答问题。',
    '成都市 龙泉驿区桃花故里 6 号',
    [2000, 3000],
    1,
    [9, 9, 18],
  ],
  [
    1030,
    2,
    '口腔义诊进社区',
    '三个社区，每周六一场。要物料、排队动线和志愿者安排。',
    '武汉市 洪山区珞喻路 78 号',
    [2000, 3500],
    1,
    [8, 9, 12],
  ],
]

const own = {
  popular: [
    1001,
    3,
    '春茶开园节照片直播',
    '开园祭茶、手工炒茶比赛和晚间茶席，从早拍到晚。照片要分组：仪式、比赛、宾客。现场提供午餐和网络。',
    '杭州市 西湖区龙井路 88 号',
    [1000, 1500],
    1,
    [7, 8, 20],
  ],
  half: [
    1001,
    3,
    '茶友年会晚宴跟拍',
    '两百位茶友，需要两个机位：一位拍舞台，一位拍每一桌。晚上九点半结束。',
    '杭州市 西湖区杨公堤 32 号',
    [800, 1300],
    2,
    [3, 17, 22],
  ],
  full: [
    1001,
    4,
    '茶礼盒主图精修',
    '十八张礼盒照片，白底，边缘干净。',
    '杭州市 西湖区龙井路 88 号',
    [400, 600],
    1,
    [2, 9, 18],
  ],
  closed: [
    1001,
    6,
    '茶山航拍设备租赁',
    '航拍一天，需要持证飞手。',
    '杭州市 西湖区翁家山 5 号',
    [900, 1500],
    1,
    [6, 8, 12],
  ],
  missed: [
    1001,
    2,
    '夏日冷泡茶快闪',
    '商场中庭两天，六平方米。',
    '上海市 静安区南京西路 1601 号',
    [2000, 3000],
    1,
    [-20, 9, 18],
  ],
  done: [
    1001,
    3,
    '新店试营业跟拍',
    '上午十点到下午三点，拍环境和第一批客人。',
    '杭州市 上城区中山中路 66 号',
    [500, 900],
    1,
    [-33, 10, 15],
  ],
} satisfies Record<string, Demand>

/** What the first account has enrolled for, by what became of it. */
const taken: [OrderTakingStatus, Demand][] = [
  [
    1,
    [
      1010,
      3,
      '建材展开幕式跟拍',
      '上午的开幕式和领导巡馆，两小时交付新闻图五张。',
      '杭州市 萧山区奔竞大道 353 号',
      [800, 1200],
      1,
      [5, 9, 12],
    ],
  ],
  [
    0,
    [
      1006,
      3,
      '律所周年茶话会',
      '八十人，室内，下午三小时。客人不喜欢闪光灯。',
      '上海市 浦东新区世纪大道 100 号',
      [900, 1300],
      1,
      [9, 14, 17],
    ],
  ],
  [
    2,
    [1013, 4, '新书封面图修色', '六张封面照片，三天内交付。', '北京市 西城区三里河路 1 号', [300, 500], 1, [4, 9, 18]],
  ],
  [
    3,
    [
      1010,
      3,
      '经销商大会照片直播',
      '一天的会议和晚宴，照片按环节分组。',
      '杭州市 滨江区江南大道 588 号',
      [1000, 1500],
      1,
      [-12, 9, 20],
    ],
  ],
  [
    3,
    [1020, 6, '健身挑战赛补光设备', '四盏补光灯，上午送到。', '杭州市 拱墅区丽水路 66 号', [500, 800], 1, [-26, 8, 18]],
  ],
]

export default function () {
  certified.forEach((id) => register(id, users.existing(id).vipLevel ? 2 : 3, 2))

  open.map(publish).forEach((dispatch, place) => {
    const able = whoMay(dispatch)
    enrol(dispatch, able.slice((place * 5) % able.length).slice(0, (place * 3) % 8))
  })

  for (const [status, demand] of [...taken].reverse()) {
    const dispatch = publish(demand)
    enrol(dispatch, [1001], status)
    enrol(dispatch, certified.slice(12, 15))
    if (status === 2) close(dispatch)
  }

  // The latest one comes first.
  enrol(publish(own.done), [1002], 1)
  enrol(publish(own.missed), [1031])
  const closed = publish(own.closed)
  enrol(closed, [1024])
  close(closed)
  const full = publish(own.full)
  enrol(full, [1032], 1)
  enrol(full, [1021, 1023])
  const half = publish(own.half)
  enrol(half, [1002], 1)
  enrol(half, [1019, 1035, 1008, 1032])
  enrol(publish(own.popular), certified.slice(0, 26))

  dispatches.rows.forEach((dispatch) => {
    settle(dispatch)
    awaitEnd(dispatch)
  })
}

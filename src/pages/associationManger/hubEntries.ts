import type { Circle } from '@/api/records/circle'
import { openPage, type PageUrl } from '@/app/navigation'

interface Entry {
  title: string
  icon: string
  /** What stands on the right. */
  value?: string
  /** What waits behind it. */
  count?: number
  tap: () => void
}

const joinTypes = ['', '允许任何人加入圈子', '消息验证并由管理员审核', '只允许社群成员邀请入群', '付费入群']

export const switches = [
  { field: 'isCardHome', title: '将群展示在名片首页' },
  { field: 'isPermitSeeUser', title: '允许成员查看群员名片' },
  { field: 'isShutupStatus', title: '消息禁言' },
  { field: 'isDisableDemand', title: '需求禁发' },
  { field: 'isSignin', title: '开启群签到' },
  { field: 'isInvitationRanking', title: '开启群邀约榜' },
  { field: 'isWechatSubscription', title: '开启关注微信公众号流程' },
  { field: 'isDemandStatus', title: '关闭需求区' },
  { field: 'isMessageStatus', title: '关闭消息区' },
] as const

/** The rows of the hub, as far as the viewer's role reaches. What does more than open a page is handed over. */
export function hubEntries(
  circle: Circle,
  taps: Record<'promote' | 'chooseJoinType' | 'scan' | 'draw', () => void>,
): { title: string; entries: Entry[]; /** To show or to send. */ pictures?: Entry[] }[] {
  const { id: circleId, memberType } = circle
  const isOwner = memberType === 1
  const opens = (page: PageUrl) => () => openPage(page, { circleId })
  const entry = (title: string, icon: string, tap: () => void, more?: Partial<Entry>): Entry => ({
    title,
    icon,
    tap,
    ...more,
  })
  const forOwner = (...entries: Entry[]) => (isOwner ? entries : [])
  const forManagers = (...entries: Entry[]) => (memberType === 2 ? [] : entries)
  const manager = '/pages/associationManger/associationManger'

  return [
    {
      title: '',
      entries: [
        ...forOwner(entry('推广社群', 'i-ri-megaphone-line', taps.promote, { value: promotionOf(circle) })),
        ...forManagers(entry('社群名称', 'i-ri-edit-line', opens(`${manager}SetTitle`), { value: circle.title })),
        entry('社群介绍', 'i-ri-file-text-line', opens(`${manager}Introduce`), { value: circle.circleIntroduce ?? '' }),
      ],
    },
    {
      title: '邀请与入群',
      entries: [
        entry('邀请我的人脉进群', 'i-ri-user-add-line', opens(`${manager}Contacts`)),
        ...forManagers(
          entry('申请审核', 'i-ri-user-search-line', opens(`${manager}Verify`), { count: circle.applyNum }),
        ),
        ...forOwner(
          entry('入群方式', 'i-ri-door-open-line', taps.chooseJoinType, { value: joinTypes[circle.joinType] }),
          entry('入群信息完整度设置', 'i-ri-survey-line', opens(`${manager}Parameter`)),
        ),
      ],
      pictures: [
        entry('邀请海报', 'i-ri-image-line', opens('/pages/association/associationInvites')),
        entry('社群邀请码', 'i-ri-qr-code-line', opens(`${manager}Codes`)),
        entry('社群签到码', 'i-ri-qr-code-line', opens(`${manager}MyCode`)),
        ...forOwner(entry('编辑邀请海报背景图', 'i-ri-image-edit-line', opens(`${manager}Bill`))),
      ],
    },
    {
      title: '管理',
      entries: [
        ...forManagers(entry('扫一扫', 'i-ri-qr-scan-2-line', taps.scan)),
        ...forOwner(
          entry('幸运抽奖', 'i-ri-gift-line', taps.draw),
          entry('群管理员', 'i-ri-shield-user-line', opens(`${manager}SetManger`)),
          entry('群主转让', 'i-ri-user-shared-line', opens(`${manager}Assignment`)),
          entry('群数据', 'i-ri-line-chart-line', opens(`${manager}Data`)),
          entry('群邀约榜', 'i-ri-trophy-line', opens(`${manager}InvitationList`)),
        ),
      ],
    },
  ]
}

function promotionOf({ extensionStatus, extensionExpireTime, memberNum }: Circle) {
  if (extensionStatus === 1) return `推广到期：${extensionExpireTime}`
  if (extensionStatus === 2) return '重新推广'
  return memberNum >= 200 ? '可进行推广' : '人数不足不可推广'
}

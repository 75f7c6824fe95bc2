/*
 * Builds the two task lists of the points page: ways to earn points and ways to spend them. An
 * earning task's button depends on the record of finished tasks, on membership and on whether the
 * account is under review; the spending tasks are fixed. Actions that need the page itself come in
 * as taps from the caller, while the others navigate directly.
 */
import type { IntegralInfo } from '@/api/records/people'
import { openPage } from '@/app/navigation'
import { storage } from '@/lib/storage'
import { useMe } from '@/store/me'
import type { Task } from './components/TaskList.vue'

/**
 * Gives an object to spread into a task. The page opens when the task is tapped, not while the
 * list is built.
 */
const opens = (...page: Parameters<typeof openPage>) => ({ tap: () => openPage(...page) })
const done = { button: '已完成' }

type Finished = IntegralInfo['userIntegralTaskComplete']

/** What earns points. As long as nobody knows what the user has done, only friends can be invited. */
export function earningTasks(
  finished: Finished | undefined,
  taps: Record<'invite' | 'certify', () => unknown>,
): Task[] {
  const me = useMe()
  const isMember = me.membership !== 'never'
  // Yields the part of a task that varies. While finished is undefined, spreading the result adds
  // nothing, so the task shows its texts without button or tap. With createCircle finished, it
  // adds the done button and no tap; otherwise it adds next. Being finished wins over membership,
  // so a completed shop task never leads to the membership page.
  const control = (task: keyof Finished, next: Pick<Task, 'button' | 'tap'>) =>
    finished && (finished[task] ? done : next)

  const invite = {
    title: '邀请人脉',
    text: '邀请1个人脉获得10积分，开通会员积分翻倍',
    icon: 'i-ri-user-add-line',
    button: '去邀请',
    tap: taps.invite,
  }
  // Under review the list ends with the invitation, whatever has been finished.
  if (me.isUnderReview) return [invite]
  return [
    invite,
    {
      title: '完善名片',
      text: '在首页完善名片后获得30积分',
      icon: 'i-ri-contacts-book-line',
      ...control('perfectBusinessCard', { button: '去完善', ...opens('/pages/card/cardEdit') }),
    },
    {
      title: '创建社群',
      text: '首次创建社群，获得20积分',
      icon: 'i-ri-team-line',
      ...control('createCircle', { button: '去创建', ...opens('/pages/association/associationCreate') }),
    },
    {
      title: '完善店铺',
      text: '开通会员后，完善店铺获得500积分',
      icon: 'i-ri-store-2-line',
      ...control(
        'perfectShop',
        isMember
          ? { button: '去完善', ...opens('/pages/vipSet/shopData') }
          : { button: '未开会员', ...opens('/pages/myPoint/becomeMember') },
      ),
    },
    {
      title: '完成商户认证',
      text: '完成商户类型认证获得300积分',
      icon: 'i-ri-shield-check-line',
      ...control('perfectMerchant', { button: isMember ? '去完善' : '去认证', tap: taps.certify }),
    },
  ]
}

/**
 * The value is stored before navigation starts, so it is already in place when the opened page
 * loads. The task for publishing a demand opens the same page without setting it.
 */
function openRecommended() {
  storage.set('swiperCurrent', 1)
  openPage('/pages/index/associationList')
}

/** What points are good for. */
export const spendingTasks = (taps: Record<'advertise' | 'promote', () => unknown>): Task[] => [
  {
    title: '推广商品',
    text: '消耗积分可推广您的店铺商品',
    icon: 'i-ri-megaphone-line',
    button: '去推广',
    tap: taps.advertise,
  },
  {
    title: '加入社群',
    text: '每加入一个社群消耗10积分，会员无需积分',
    icon: 'i-ri-door-open-line',
    button: '去加入',
    tap: openRecommended,
  },
  {
    title: '推广社群',
    text: '可在自己创建的社群-更多，选择推广社群1分钟消耗1积分',
    icon: 'i-ri-rocket-line',
    button: '去推广',
    tap: taps.promote,
  },
  {
    title: '发布需求',
    text: '前往“社群-我的社群”选择加入的社群发布需求，每发布1条需求消耗10积分（自己创建的社群发布需求免积分',
    icon: 'i-ri-edit-box-line',
    button: '去发布',
    ...opens('/pages/index/associationList'),
  },
]

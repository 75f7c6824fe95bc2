import { reactive, ref } from 'vue'
import { accepted } from '@/api/accepted'
import { applyJoinCircle } from '@/api/circle-service'
import { saveCircleCourseOrder, saveJoinCircleOrder } from '@/api/order-service'
import type { JoinCardCircleInfo } from '@/api/records/circle'
import { openPage } from '@/app/navigation'
import { usePayment } from '@/composables/payment/usePayment'
import { useAction } from '@/composables/useAction'
import { signInFirst } from '@/lib/account/signInFirst'
import { showTipsModel, withLoading } from '@/lib/tips'

/** As the link or the code had it; what is missing isn't sent. */
export interface Entrance {
  circleId: string
  importUserId?: string
  luckDrawId?: string
  liveId?: string
}

/** The ways into a community, and to its course, from the page that introduces it. */
export function useJoining(entrance: Entrance, circle: { data?: JoinCardCircleInfo; refresh(): Promise<unknown> }) {
  const goHome = () =>
    openPage('/pages/association/associationDetail', {
      circleId: entrance.circleId,
      joinSuccess: 'xxxxxxx',
      joinType: circle.data?.joinType,
    })

  const join = useAction(async () => {
    if (signInFirst()) return
    const { joinType, isJoinCircleInfo, hadJoinInfo, isWechatSubscription } = circle.data!
    if (joinType === 2 || isJoinCircleInfo === 1) {
      const { circleId, importUserId, liveId } = entrance
      const form = { joinType, hadJoinInfo, isJoinCircleInfo, isWechatSubscription }
      return openPage('/pages/association/associationApply', { circleId, importUserId, liveId, ...form })
    }
    try {
      await withLoading(accepted(applyJoinCircle({ ...entrance })))
    } catch (refusal) {
      // They may be in already: an answer got lost.
      circle.refresh()
      throw refusal
    }
    showTipsModel('申请成功')
    goHome()
  })

  /** What the open pay sheet sells. */
  const purchase = ref<'join' | 'course'>()
  function sell(what: 'join' | 'course') {
    if (!signInFirst()) purchase.value = what
  }

  const { buy } = usePayment({
    // Coming back from the mini program loads the page anew, which tells the outcome.
    checksReturn: false,
    async ended(how) {
      const wasIn = circle.data!.isJoin
      await circle.refresh()
      if (how === 'paid' && circle.data!.isJoin !== wasIn) goHome()
    },
  })

  function pay() {
    const { orderToken, videoOrderToken, courseId } = circle.data!
    const { circleId, importUserId: shareUserId, liveId } = entrance
    const bought = purchase.value
    purchase.value = undefined
    if (bought === 'join') {
      buy({ token: orderToken, save: (order) => saveJoinCircleOrder({ ...order, circleId, shareUserId, liveId }) })
    } else {
      buy({ token: videoOrderToken, save: (order) => saveCircleCourseOrder({ ...order, circleId, courseId, liveId }) })
    }
  }

  return reactive({ goHome, join, purchase, sell, pay })
}

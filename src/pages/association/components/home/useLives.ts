import { reactive, ref, type Ref } from 'vue'
import { accepted, agreed } from '@/api/accepted'
import {
  getLiveConditionStatusInfo,
  getLiveVideotapeList,
  revokeLiveNotice,
  subscribeLiveNotice,
} from '@/api/live-service'
import type { Circle } from '@/api/records/circle'
import type { LiveNotice } from '@/api/records/live'
import { bucketRoot } from '@/app/config'
import { openPage } from '@/app/navigation'
import { useAction } from '@/composables/useAction'
import { useRecord } from '@/composables/useRecord'
import { sendCard } from '@/lib/sharing/send'
import { timeOf } from '@/lib/time'
import { chosenPlace, isConfirmed, reasonFor, showTipsModel, told, withLoading } from '@/lib/tips'
import { useMe } from '@/store/me'

const hour = 3_600_000

/** A community's lives: the one announced, those past, and the ways to the next one. */
export function useLives(circleId: Ref<string>, circle: () => Circle) {
  const notice = ref<LiveNotice | null>()
  const past = useRecord(
    () => getLiveVideotapeList({ circleId: circleId.value, toPage: 1 }),
    ({ liveNotice }) => (notice.value = liveNotice),
  )

  const about = () => ({ circleId: circle().id, isWechatSubscription: circle().isWechatSubscription })

  const openNotice = () =>
    openPage('/pages/livePlayer/liveOrder', { id: notice.value?.id, memberType: circle().memberType, ...about() })

  /** Leads on whoever may go live, and all others to what is still missing. */
  const ifAllowed = async (goOn: () => void) => {
    try {
      const { liveStatus } = await withLoading(accepted(getLiveConditionStatusInfo()), '加载中。。')
      if (liveStatus === 1) goOn()
      else openPage('/pages/livePlayer/playerCondition', about())
    } catch (failure) {
      told(reasonFor(failure), '提示')
    }
  }

  /** A live that was announced for within the hour begins from its notice. */
  function goLive() {
    const start = notice.value && timeOf(notice.value.startTime)
    if (start && start - Date.now() < hour) openNotice()
    else openPage('/pages/livePlayer/livePreview', about())
  }

  const begin = useAction(async () => {
    const place = await chosenPlace(['直播', notice.value ? '查看预告' : '直播预告'])
    if (place === 0) await ifAllowed(goLive)
    else if (place === 1 && notice.value) openNotice()
    else if (place === 1) await ifAllowed(() => openPage('/pages/livePlayer/livePlayerNotice', about()))
  })

  const subscribe = useAction(async () => {
    const answer = await subscribeLiveNotice({ id: notice.value!.id })
    agreed(answer)
    if (notice.value) notice.value = { ...notice.value, subscribeStatus: 1 }
    showTipsModel(answer.message)
  })

  const revoke = useAction(async () => {
    const { id, startTime } = notice.value!
    if ((await chosenPlace(['撤销'], '撤销预告后，将提醒已预约用户')) !== 0) return
    if (!(await isConfirmed(`是否确认取消${startTime}直播预约！`, '提示'))) return
    await accepted(revokeLiveNotice({ id }))
    notice.value = null
    showTipsModel('取消预约成功')
  })

  const shareNotice = useAction(async () => {
    const place = await chosenPlace(['好友', '海报'])
    const { id, title } = notice.value!
    if (place === 1) openPage('/pages/livePlayer/twoCodePreview', { circleId: circle().id, id })
    if (place !== 0) return
    const path = `/pages/livePlayer/liveOrder?id=${id}&circleId=${circle().id}&shareUserId=${useMe().id}`
    await sendCard({ title, path, picture: `${bucketRoot()}1645174971964app898.png` })
  })

  return reactive({
    /** Set by whichever list has told of it last. */
    notice,
    past,
    openNotice,
    begin,
    subscribe: subscribe.run,
    revoke: revoke.run,
    share: shareNotice.run,
  })
}

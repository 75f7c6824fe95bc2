import { ref } from 'vue'
import type { Circle } from '@/api/records/circle'
import { hear } from '@/app/events'
import { useMe } from '@/store/me'

export enum Tab {
  messages,
  demands,
  videos,
  appreciation,
  lives,
}

const names = ['消息', '圈子', '视频', '赞赏榜', '直播']

type Areas = Pick<Circle, 'id' | 'isMessageStatus' | 'isDemandStatus'>

/** The tabs of a community's home. Each is loaded anew whenever it is chosen. */
export function useCircleTabs(load: Record<Tab, () => void>) {
  /** None: every area is closed. */
  const current = ref<Tab | undefined>(Tab.messages)
  const tabs = ref(visible())
  let areas: Areas | undefined
  /** The next record leads to the first open area; afterwards the user stays where they are, as long as it is open. */
  let moves = true

  /** While a store looks at the app, only talk and demands show. */
  function visible({ isMessageStatus, isDemandStatus }: Partial<Areas> = {}) {
    const { isUnderReview } = useMe()
    const isShown = [isMessageStatus !== 1, isDemandStatus !== 1, !isUnderReview, !isUnderReview, !isUnderReview]
    return names.flatMap((name, tab) => (isShown[tab] ? { tab: tab as Tab, name } : []))
  }

  function select(tab: Tab) {
    current.value = tab
    load[tab]()
  }

  function settle(circle: Areas) {
    areas = circle
    tabs.value = visible(circle)
    const isGone = !tabs.value.some(({ tab }) => tab === current.value)
    if (isGone || (moves && (circle.isMessageStatus || circle.isDemandStatus))) current.value = tabs.value[0]?.tab
    moves = false
    if (current.value !== undefined) select(current.value)
  }

  hear('only', ({ id, isMessageStatus, isDemandStatus }) => {
    if (id !== areas?.id) return
    moves = isMessageStatus !== areas?.isMessageStatus || isDemandStatus !== areas?.isDemandStatus
  })

  return { current, tabs, select, settle }
}

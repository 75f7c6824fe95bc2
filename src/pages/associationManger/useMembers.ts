import { onReachBottom, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { getCircleUserList } from '@/api/circle-service'
import { useCircle } from '@/composables/association/useCircle'
import { useList } from '@/composables/useList'

/** The community's people, as far as the search's `key` fits them; `type` 2: those who could become managers. */
export function useMembers(type?: 2) {
  const { circleId, circle } = useCircle(() => members.refresh())
  const key = ref('')
  const members = useList(
    (toPage) =>
      getCircleUserList({
        circleId: circleId.value,
        toPage,
        type: type ?? (circle.data!.memberType === 2 ? 0 : 1),
        key: key.value || undefined,
      }),
    { key: 'userId' },
  )
  onShow(() => circle.data && members.refresh())
  onReachBottom(members.more)
  return { circleId, circle, key, members }
}

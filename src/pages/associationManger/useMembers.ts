import { onReachBottom, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { getCircleUserList } from '@/api/circle-service'
import { useList } from '@/composables/useList'
import { currentCircle, currentCircleId } from '@/lib/association/currentCircle'

/** The community's people, as far as the search's `key` fits them; `type` 2: those who could become managers. */
export function useMembers(type: 0 | 1 | 2 = currentCircle()?.memberType === 2 ? 0 : 1) {
  const circleId = currentCircleId()
  const key = ref('')
  const members = useList((toPage) => getCircleUserList({ circleId, toPage, type, key: key.value || undefined }), {
    key: 'userId',
  })
  onShow(() => circleId && members.refresh())
  onReachBottom(members.more)
  return { circleId, key, members }
}

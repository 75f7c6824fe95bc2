import { onShareAppMessage } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import type { UserCard } from '@/api/records/people'
import type { UserInfo } from '@/api/records/user'
import { addForwardNum } from '@/api/user-service'
import { pageUrl } from '@/app/navigation'
import { useMe } from '@/store/me'

/** How the user's own card leaves the app: by the share sheet, or through the page framework's own share entry. */
export function useCardSharing() {
  const me = useMe()
  const title = '您好，这是我的名片，请惠存！'
  /** The card's small picture, once it is drawn. */
  const imgPath = ref('')
  const path = computed(() => pageUrl('/pages/index/otherIndex', { recommendUserId: me.id, userId: me.id }))
  const sharesData = computed(() => ({
    title,
    path: path.value,
    h5Path: path.value,
    imageUrl: imgPath.value,
    coverImage: me.user?.face,
  }))

  onShareAppMessage(() => {
    const shared = me.user
    if (shared) countForward(shared, (forwardNum) => (shared.forwardNum = forwardNum))
    return { title, path: path.value, imageUrl: imgPath.value }
  })

  return { imgPath, sharesData }
}

/** What leaves the app by the page framework's own share entry counts. */
export async function countForward({ id, forwardNum }: UserInfo | UserCard, change: (forwardNum: number) => void) {
  const answer = await addForwardNum({ beObjUserId: id }).catch(() => undefined)
  if (answer?.code === 0) change(forwardNum + 1)
}

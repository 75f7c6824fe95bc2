import { onShareAppMessage } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import type { UserInfo } from '@/api/records/user'
import { addForwardNum } from '@/api/user-service'
import { pageUrl } from '@/app/navigation'
import { secured } from '@/lib/media/secured'
import { useMe } from '@/store/me'

/** How the user's own card leaves the app: by the share sheet, or through the page framework's own share entry. */
export function useCardSharing() {
  const me = useMe()
  const title = '您好，这是我的名片，请惠存！'
  /** The card's small picture, once it is drawn. */
  const imgPath = ref('')
  const path = computed(() => pageUrl('/pages/index/otherIndex', { recommendUserId: me.id, userId: me.id }))
  const sharesData = computed(() => ({
    ...{ title, path: path.value, h5Path: path.value },
    ...{ imageUrl: imgPath.value, coverImage: me.user?.face },
  }))

  onShareAppMessage(() => {
    countForward()
    return { title, path: path.value, imageUrl: imgPath.value }
  })

  async function countForward() {
    const shared = me.user
    if (!shared) return
    const answer = await addForwardNum({ beObjUserId: shared.id }).catch(() => undefined)
    if (answer?.code === 0) shared.forwardNum = (Number(shared.forwardNum) || 0) + 1
  }

  return { imgPath, sharesData }
}

/** The card as its picture is drawn from. */
export const drawnCard = (user: UserInfo): UserInfo => ({
  ...user,
  face: secured(user.face),
  cardBackgroundUrl: secured(user.cardBackgroundUrl),
})

import { getIndexMessageRemind } from '@/api/user-service'
import { useMe } from '@/store/me'

/** Whose count the tab shows. */
let shownFor: number | undefined

/** Tells on the messages tab how much is new there. Only a tab page may call it. */
export async function showMessageBadge() {
  // Whoever has left for another page meanwhile is told the next time.
  const badge = { index: 2, fail: () => {} }
  const me = useMe()
  const { id } = me
  if (id !== shownFor) uni.removeTabBarBadge(badge)
  shownFor = id
  if (me.isGuest) return
  const answer = await getIndexMessageRemind().catch(() => undefined)
  if (answer?.code !== 0 || me.id !== id) return
  const { messageNum, trajectoryNum, systemNum } = answer.data
  const total = messageNum + trajectoryNum + systemNum
  if (total > 0) uni.setTabBarBadge({ ...badge, text: String(total) })
  else uni.removeTabBarBadge(badge)
}

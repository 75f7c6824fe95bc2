import type { PushPayload } from '@/api/records/push'
import { untilLoaded } from '@/lib/loadLater'
import { storage } from '@/lib/storage'
import { brand, os } from '@/platform/device'
import { clearLaunchArgument, closeSplashScreen } from '@/platform/launch'
import { onOtherTab } from '@/platform/otherTabs'
import { notify, onPush, pushClientId, setBadge } from '@/platform/push'
import { weChatShare } from '@/platform/share'
import { useStore } from '@/store'
import { useMe } from '@/store/me'
import { currentRoute, currentUrl, startOver } from './navigation'
import { signsIn } from './toLogin'

const nothing = () => {}

/** The app comes to the foreground, the first time included. */
export function appShown() {
  const store = useStore()
  store.showOrHide = true
  // Later than what the first screen asks for.
  if (storage.get('unsentLines')?.length) setTimeout(() => sendWaitingLines().catch(nothing), 3000)
  pushClientId().then((id) => (store.clientid = id), nothing)
  weChatShare().then((service) => (store.sweixin = service), nothing)
  setTimeout(closeSplashScreen, 1000)
  followOtherTabs()
  if (!store.one) {
    onPush(pushReceived)
    onOtherTab(followOtherTabs)
  }
  store.one = 1
}

/** Whoever has signed in by another tab holds this one, too: what stands here is the former user's. */
function followOtherTabs() {
  const me = useMe()
  const page = me.isGuest && !signsIn(currentRoute()) ? currentUrl() : ''
  if (me.followTabs()) startOver(page)
}

/** The app goes to the background. */
export function appHidden() {
  const store = useStore()
  store.showOrHide = false
  if (store.phoneInfo === 'android') clearLaunchArgument()
}

/** What was written without a connection goes out, whichever page is open. */
async function sendWaitingLines() {
  const { privateChat } = await untilLoaded(() => import('@/lib/chat/privateChat'))
  privateChat()
}

function pushReceived(payload: PushPayload) {
  const store = useStore()
  store.messageInfo = payload
  if (os() !== 'android' || store.showOrHide) return
  notify(payload)
  // Xiaomi's system counts notifications by itself.
  if (brand().toLowerCase() !== 'xiaomi') setBadge(++store.badgeNum)
}

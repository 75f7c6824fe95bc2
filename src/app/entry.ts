import { JumpType, type PushPayload } from '@/api/records/push'
import { decoded, valuesIn } from '@/lib/outside'
import { onPushTap } from '@/platform/push'
import { useStore } from '@/store'
import { useMe } from '@/store/me'
import { asThisPage } from './actingPage'
import { deepLink } from './deepLink'
import { tell } from './events'
import { openAddress, openPage, type PageUrl, pageUrl } from './navigation'
import { shareRoutes } from './shareRoutes'

/** What the home tab is opened with from outside the app: a scanned code's text `q`, or a shared link's values. */
type EntryQuery = Record<string, string | undefined>

/**
 * Opens the page that a scanned code, a shared link or another app names, and tells whether there is one. Whoever sent
 * it counts as this user's recommender.
 */
export function openEntry(query: EntryQuery) {
  const page = deepLink() || (query.q ? codedPage(query.q) : linkedPage(query))
  if (!page) return false
  // Visitors get to see first where they have come to. Whoever signs in meanwhile is led on afterwards.
  if (useMe().isGuest) setTimeout(asThisPage(openAddress), 2000, page)
  else openAddress(page)
  return true
}

/** All codes name the production host, whichever backend the app talks to. */
const codeHost = import.meta.env.VITE_PRODUCTION_API_URL

/** What a code says behind its host and prefix. */
function codeText(q: string, prefix: string) {
  // Scanners hand the text over encoded; from a link it arrives decoded.
  const text = q.startsWith(codeHost) ? q : (decoded(q) ?? q)
  return text.replace(`${codeHost}${prefix}/`, '')
}

/** A code reads `…index/8_12_99`: the route, who shows the code, and the route's values. */
function codedPage(q: string) {
  const [pageType, recommendUserId = '', ...values] = codeText(q, 'index').split('_')
  useStore().recommendUserId = recommendUserId
  return routedPage(pageType, (_, index) => values[index])
}

/**
 * The values of a code that a page reads by itself. Some codes name them, as `…otherIndex/?userId=12`; where they just
 * follow each other, as in `…saoCircle/7_12`, `names` says what they are.
 */
export function scannedValues<Name extends string>(
  q: string,
  prefix: string,
  ...names: Name[]
): { [Value in Name]?: string } {
  const text = codeText(q, prefix)
  // Not one of the app's codes.
  if (text.includes('/')) return {}
  if (text.startsWith('?')) return valuesIn(text.slice(1)) as { [Value in Name]?: string }
  const values = text.split('_')
  return Object.fromEntries(names.map((name, index) => [name, values[index]])) as { [Value in Name]?: string }
}

/**
 * What a page is opened with: the values of its link, or of a scanned code that leads straight to it. Whoever sent the
 * link or shows the code counts as this user's recommender.
 */
export function arrivedWith(query: EntryQuery = {}, prefix = '', ...names: string[]): EntryQuery {
  const values = query.q && prefix ? scannedValues(query.q, prefix, ...names) : query
  if (values.recommendUserId) useStore().recommendUserId = values.recommendUserId
  return values
}

function linkedPage(query: EntryQuery) {
  arrivedWith(query)
  // Links out in the world rely on this count: so many of the route's names are taken, whatever the link's own are.
  const count = Object.keys(query).length - (shareRoutes[`share${query.pageType}`]?.isNotice ? 1 : 2)
  return routedPage(query.pageType, (name, index) => (index < count ? query[name] : undefined))
}

function routedPage(pageType: string | undefined, valueOf: (name: string, index: number) => string | undefined) {
  const route = shareRoutes[`share${pageType}`]
  if (!route) return
  const values = route.params?.map((name, index) => [name, valueOf(name, index)])
  return pageUrl(route.url, Object.fromEntries(values ?? []))
}

let hearsPushTaps = false

/** From the first load of the home tab on, a tapped notification opens its page, and only once. */
export function openTappedPushes() {
  if (!hearsPushTaps) onPushTap(openPush)
  hearsPushTaps = true
}

/** Opens the page that a tapped notification is about. */
export function openPush(push: PushPayload) {
  const { demandId, courseId, circleId, orderId, liveId, liveNoticeId, activityId, dispatchId } = push
  const pages: Record<JumpType, PageUrl> = {
    [JumpType.systemMessages]: pageUrl('/pages/message/messageList', { swiperCurrent: 1 }),
    [JumpType.heldBack]: '/pages/message/abnormalList',
    [JumpType.demand]: pageUrl('/pages/association/associationNeedsDetail', { demandId }),
    [JumpType.course]: pageUrl('/pages/association/associationVideoDetail', { courseId }),
    [JumpType.circleDemands]: pageUrl('/pages/association/associationDetail', { circleId, current: 1 }),
    [JumpType.applications]: pageUrl('/pages/associationManger/associationMangerVerify', { circleId }),
    [JumpType.circle]: pageUrl('/pages/association/associationDetail', { circleId }),
    [JumpType.chat]: '/pages/message/messageList',
    [JumpType.exchanges]: pageUrl('/pages/resources/resources', { num: 2 }),
    [JumpType.demandOnComputer]: pageUrl('/pages/association/associationNeedsDetailPc', { demandId }),
    [JumpType.connections]: '/pages/personal/personalConnections',
    [JumpType.soldOrder]: pageUrl('/pages/order/sellOrderDetail', { orderId }),
    [JumpType.boughtOrder]: pageUrl('/pages/order/orderDetail', { orderId }),
    [JumpType.membership]: '/pages/vipSet/vipSet',
    [JumpType.wallet]: '/pages/wallet/wallet',
    [JumpType.live]: pageUrl('/pages/livePlayer/wxLivePlayer', { liveId }),
    [JumpType.liveNotice]: pageUrl('/pages/livePlayer/liveOrder', { liveNoticeId, circleId }),
    [JumpType.activity]: pageUrl('/pages/activity/activityDetail', { showNav: 'true', activityId }),
    [JumpType.dispatch]: pageUrl('/pages/dispatchOrder/dispatchDetail', { id: dispatchId }),
    [JumpType.dispatchTask]: pageUrl('/pages/dispatchOrder/taskDetail', { id: dispatchId }),
  }
  if (Number(push.jumpType) === JumpType.chat) tell('chatsWanted')
  const page = pages[push.jumpType as JumpType]
  if (page) openPage(page)
}

import { startOver } from '@/app/navigation'
import { closeDialog } from './dialog'

/** The framework's own dialogs and pictures, while they can be seen. */
const dialogs = 'uni-modal:not(.uni-fade-leave-active), .uni-actionsheet_toggle, #u-a-p > *'

const isDialogOpen = () => [...document.querySelectorAll(dialogs)].some((dialog) => dialog.getClientRects().length)

/** What the router writes beside each page in the browser's history. */
interface Entry {
  position: number
  /** The page that the app starts with has none, and counts as the first. */
  __id__?: number
  __type__?: string
  pagesBehind?: number
}

interface Page {
  $page: { id: number; meta: { isQuit?: boolean } }
  $vm?: { $: { onBackPress?: ((press: object) => unknown)[] } }
}

const pageInFront = () => getCurrentPages().pop() as Page | undefined

/** As the arrow of a page that has closed all others; tabs and logins have none. */
function leadHome() {
  const page = pageInFront()
  if (page && !page.$page.meta.isQuit) startOver()
}

const stay = () => {}

/** Whether the page in front wants to stay, as one with unsaved texts, or under something that lies over it. */
function isHeld({ __id__ = 1 }: Entry) {
  const page = pageInFront()
  // One that hasn't loaded yet wants nothing, and the one below it isn't left.
  if (page?.$page.id !== __id__) return false
  const answers = page.$vm?.$.onBackPress?.map((ask) => ask({ from: 'backbutton' }))
  return answers?.includes(true)
}

/** Where "back" ends: the browser still knows the pages that a relaunch has closed. */
const firstOpen = ({ position, __type__, pagesBehind = 0 }: Entry) =>
  __type__ === 'switchTab' ? 0 : position - pagesBehind

/**
 * The browser's own back key does as the phone's: it closes what lies over a page, asks the page in front, as every
 * other way back does, and opens none that was closed. The browser has gone back by then, and returns where the press
 * isn't for the page. To be called before the router listens to the same event: until then, the router knows what is
 * being left.
 */
export function forgetClosedPages() {
  const inFront = () => getApp().$router.options.history.state as Entry
  /** The page that has closed itself, until the browser has gone back. */
  let closing: Entry | undefined
  uni.addInterceptor('navigateBack', {
    // Otherwise a quick second tap would close the page below, too.
    invoke: () => closing !== inFront(),
    success: () => (closing = inFront()),
  })

  /** The page to which the browser is returning. */
  let kept: Entry | undefined
  /** What the press is for. */
  let follow = stay
  addEventListener('popstate', (event) => {
    const here = history.state as Entry | null
    // An address that was typed opens a new page.
    if (!here) return
    const left = inFront()
    const steps = left.position - here.position
    const isPress = steps > 0 && closing !== left
    closing = undefined
    // The mini program lay over the page, and closes by itself.
    if (!steps && !kept) return
    // Quick further presses end the return before it is over: they are taken for the same one.
    if (steps && kept !== left) {
      if (isPress && isDialogOpen()) follow = closeDialog
      else if (isPress && isHeld(left)) follow = stay
      else if (here.position < firstOpen(left)) follow = isPress ? leadHome : stay
      else return
      kept = left
    }
    event.stopImmediatePropagation()
    if (steps) return history.go(steps)
    kept = undefined
    // Not before: what follows from its answer begins at the page in front.
    follow()
    follow = stay
  })
}

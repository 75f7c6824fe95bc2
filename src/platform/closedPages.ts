/** The framework's own dialogs and pictures, while they can be seen. */
const dialogs = 'uni-modal:not(.uni-fade-leave-active), .uni-actionsheet_toggle, #u-a-p > *'

/** They lie over all pages. A phone closes its own at "back"; here they know the escape key. */
function closeDialog() {
  const isOpen = [...document.querySelectorAll(dialogs)].some((dialog) => dialog.getClientRects().length)
  if (isOpen) document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }))
  return isOpen
}

/** What the router writes beside each page in the browser's history. */
interface Entry {
  position: number
  __id__: number
  __type__?: string
}

interface Page {
  $page: { id: number }
  $vm?: { $: { onBackPress?: ((press: object) => unknown)[] } }
}

/** Whether the page in front wants to stay, as one with unsaved texts, or under something that lies over it. */
function isHeld({ __id__ }: Entry) {
  if (closeDialog()) return true
  const page = getCurrentPages().pop() as Page | undefined
  // One that hasn't loaded yet wants nothing, and the one below it isn't left.
  if (page?.$page.id !== __id__) return false
  const answers = page.$vm?.$.onBackPress?.map((ask) => ask({ from: 'backbutton' }))
  return answers?.includes(true)
}

/**
 * The browser's own back key does as the phone's. A relaunch closes every page, but the browser's history still knows
 * them: there, "back" ends at the page that was relaunched. And the page in front is asked, as it is on every other way
 * back. To be called before the router listens to the same event: until then, the router knows what is being left.
 */
export function forgetClosedPages() {
  const here = () => history.state as Entry | null
  const isRelaunched = () => here()?.__type__ === 'reLaunch'
  let first = isRelaunched() ? here()!.position : 0
  uni.addInterceptor('reLaunch', { success: () => (first = here()!.position) })
  let isAsked = false
  uni.addInterceptor('navigateBack', { success: () => (isAsked = true) })

  let isReturning = false
  addEventListener('popstate', (event) => {
    // An address that was typed opens a new page.
    if (!here()) return
    const { position } = here()!
    const left = getApp().$router.options.history.state as Entry
    const steps = left.position - position
    const closed = Math.max(0, first - position)
    const wayBack = closed || (steps > 0 && !isAsked && !isReturning && isHeld(left) ? steps : 0)
    if (wayBack) history.go(wayBack)
    else if (isRelaunched()) first = position
    if (wayBack || isReturning) event.stopImmediatePropagation()
    isReturning = wayBack > 0
    isAsked = false
  })
}

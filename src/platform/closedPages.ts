/** The browser's own list of what has been opened, which the typings don't know yet. */
interface Navigation {
  currentEntry: { index: number }
  addEventListener(event: 'currententrychange', listener: (change: { from: { index: number } }) => void): void
}

/** Browsers that can't tell where they stand just let people go back further. */
const { navigation } = window as { navigation?: Navigation }
const place = () => navigation?.currentEntry.index ?? 0

/** The framework's own dialogs and pictures, while they can be seen. */
const dialogs = 'uni-modal:not(.uni-fade-leave-active), .uni-actionsheet_toggle, #u-a-p > *'

/** They lie over all pages. A phone closes its own at "back"; here they know the escape key. */
function closeDialog() {
  const isOpen = [...document.querySelectorAll(dialogs)].some((dialog) => dialog.checkVisibility())
  if (isOpen) document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }))
  return isOpen
}

/** Whether the page in front wants to stay, as one with unsaved texts, or under something that lies over it. */
function isHeld() {
  if (closeDialog()) return true
  const page = getCurrentPages().pop() as { $vm?: { $: { onBackPress?: ((press: object) => unknown)[] } } } | undefined
  const answers = page?.$vm?.$.onBackPress?.map((ask) => ask({ from: 'backbutton' }))
  return answers?.includes(true)
}

/**
 * The browser's own back key does as the phone's. A relaunch closes every page, but the browser's history still knows
 * them: there, "back" ends at the page that was relaunched. And the page in front is asked, as it is on every other way
 * back. To be called before the router listens to the same event.
 */
export function forgetClosedPages() {
  let first = history.state?.__type__ === 'reLaunch' ? place() : 0
  uni.addInterceptor('reLaunch', { success: () => (first = place()) })

  let steps = 0
  navigation?.addEventListener('currententrychange', ({ from }) => (steps = place() - from.index))
  let isAsked = false
  uni.addInterceptor('navigateBack', { success: () => (isAsked = true) })

  let isReturning = false
  addEventListener('popstate', (event) => {
    const closed = Math.max(0, first - place())
    const wayBack = closed || (steps < 0 && !isAsked && !isReturning && isHeld() ? -steps : 0)
    if (wayBack) history.go(wayBack)
    if (wayBack || isReturning) event.stopImmediatePropagation()
    isReturning = wayBack > 0
    isAsked = false
  })
}

/** Where the browser stands in its history. Browsers that can't tell just let people go back further. */
const place = () => (window as { navigation?: { currentEntry: { index: number } } }).navigation?.currentEntry.index ?? 0

/**
 * A relaunch closes every page, but the browser's history still knows them. There, "back" ends at the page that
 * was relaunched. To be called before the router listens to the same event.
 */
export function forgetClosedPages() {
  let first = history.state?.__type__ === 'reLaunch' ? place() : 0
  uni.addInterceptor('reLaunch', { success: () => (first = place()) })

  let isReturning = false
  addEventListener('popstate', (event) => {
    const closed = first - place()
    if (closed > 0) history.go(closed)
    if (closed > 0 || isReturning) event.stopImmediatePropagation()
    isReturning = closed > 0
  })
}

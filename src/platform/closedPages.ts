/**
 * A relaunch closes every page, but the browser's history still knows them. There, "back" ends at the page that
 * was relaunched. To be called before the router listens to the same event.
 */
export function forgetClosedPages() {
  let first: number = history.state?.__type__ === 'reLaunch' ? history.state.position : 0
  uni.addInterceptor('reLaunch', { success: () => (first = history.state.position) })

  let isReturning = false
  addEventListener('popstate', (event) => {
    const closed = first - (event.state?.position ?? first)
    if (closed > 0) history.go(closed)
    if (closed > 0 || isReturning) event.stopImmediatePropagation()
    isReturning = closed > 0
  })
}

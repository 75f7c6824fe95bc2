import { isPage, openAddress, startOver } from '@/app/navigation'

/**
 * A link in a browser's tab opens its page as it does inside the app, on top of the others. The router would take it
 * for the page in front, where that has the same path, and draw nothing for a broken one. To be called before the
 * router listens to the same event.
 */
export function openLinks() {
  let link = ''
  addEventListener('popstate', (event) => {
    const isBack = link && event.state
    if (event.state && !isBack) return
    event.stopImmediatePropagation()
    if (!isBack) {
      link = location.hash.slice(1)
      return history.back()
    }
    if (isPage(link)) openAddress(link)
    else startOver()
    link = ''
  })
}

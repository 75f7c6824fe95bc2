// The first thing in the built document. Until the scripts have come, the home tab shows as this phone last had it.
{
  const kept = localStorage.getItem('firstScreen')
  const isHome = /^(#\/(pages\/index\/index)?)?$/.test(location.hash)
  // Without the flag, the guide comes first.
  if (kept && isHome && localStorage.getItem('token') && localStorage.getItem('launchFlag')) {
    const { style, html } = JSON.parse(kept)
    const screen = document.createElement('div')
    screen.id = 'first-screen'
    screen.innerHTML = html
    screen.style.cssText = 'position: fixed; z-index: 900; inset: 0; overflow: hidden; pointer-events: none'
    document.documentElement.style.cssText = style
    // Backgrounds would wait for the styles.
    for (const [, address] of html.matchAll(/url\(&quot;(.*?)&quot;\)/g))
      Object.assign(new Image(), { fetchPriority: 'high', src: address })
    // It goes once any page stands; the one that the app starts with only leads on.
    const page = '#app uni-page:not([data-page="pages/index/start"]) uni-page-body > :not(.uni-async-loading)'
    new MutationObserver((_, observer) => {
      if (document.querySelector(page)) {
        observer.disconnect()
        screen.remove()
      } else if (document.body && !screen.isConnected) document.body.prepend(screen)
    }).observe(document.documentElement, { childList: true, subtree: true })
  }
}

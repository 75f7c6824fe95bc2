// The first thing in the built document. Until the scripts have come, the home tab shows as this phone last had it.
{
  const kept = localStorage.getItem('firstScreen')
  const isHome = /^(#\/(pages\/index\/index)?)?$/.test(location.hash)
  if (kept && isHome && localStorage.getItem('token')) {
    const { style, html } = JSON.parse(kept)
    const screen = document.createElement('div')
    screen.id = 'first-screen'
    screen.innerHTML = html
    screen.style.cssText = 'position: fixed; z-index: 900; inset: 0; overflow: hidden; pointer-events: none'
    document.documentElement.style.cssText = style
    // Backgrounds would wait for the styles.
    for (const [, address] of html.matchAll(/url\(&quot;(.*?)&quot;\)/g))
      Object.assign(new Image(), { fetchPriority: 'high', src: address })
    new MutationObserver((_, observer) => {
      if (!document.body) return
      observer.disconnect()
      document.body.prepend(screen)
    }).observe(document.documentElement, { childList: true })
  }
}

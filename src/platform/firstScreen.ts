/**
 * Keeps the home tab as it stands. The next start shows that at once, while the scripts load: vite/firstScreen.js.
 * In development the styles come with the scripts, so there it would look broken.
 */
export function keepFirstScreen() {
  if (import.meta.env.DEV || scrollY > 0 || !localStorage.getItem('token')) return
  const app = document.getElementById('app')!
  const kept = app.cloneNode(true) as HTMLElement
  const copies = kept.querySelectorAll('*')
  app.querySelectorAll('*').forEach((element, index) => {
    if (element.getBoundingClientRect().top > innerHeight) copies[index].remove()
  })
  const style = document.documentElement.style.cssText
  localStorage.setItem('firstScreen', JSON.stringify({ style, html: kept.innerHTML }))
}

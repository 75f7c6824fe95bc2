import { miniProgram, prefixOf } from './ownStore'
import { virtualPhone } from './virtualPhone'

/** The mini program's page, in front of the app until the person comes back. It starts with the app's login. */
export function openMiniProgram(path: string) {
  const own = prefixOf(miniProgram)
  const stored = Array.from({ length: localStorage.length }, (_, place) => localStorage.key(place)!)
  stored.filter((key) => key.startsWith(own)).forEach((key) => localStorage.removeItem(key))
  for (const key of ['token', 'userInfo', 'launchFlag', 'ip']) {
    const value = localStorage.getItem(key)
    if (value !== null) localStorage.setItem(own + key, value)
  }
  const layer = Object.assign(document.createElement('div'), { className: 'mini-program' })
  const close = Object.assign(document.createElement('button'), {
    textContent: '关闭',
    className: 'mini-program-close',
    onclick: leave,
  })
  const frame = Object.assign(document.createElement('iframe'), {
    name: miniProgram,
    src: `${location.pathname}#/${path}`,
  })
  frame.addEventListener('leave', leave)
  layer.append(frame, close)

  // The browser's back key closes it, and the app's own pages hear nothing of that.
  history.pushState(history.state, '')
  let isLeaving = false
  function leave() {
    // A second tap would take the page beneath along.
    if (!isLeaving) history.back()
    isLeaving = true
  }
  function back(event: Event) {
    event.stopImmediatePropagation()
    removeEventListener('popstate', back, true)
    layer.remove()
    virtualPhone.cover(false)
  }
  addEventListener('popstate', back, true)
  virtualPhone.cover(true)
  document.body.append(layer)
}

/**
 * What is known until the app is closed. Browsers load anew what lay in the background: `read` is asked whenever the
 * app goes out of sight. Answers what it said before the app was loaded.
 */
export function outlastReload<Known>(name: string, read: () => Known): Known | undefined {
  if (!globalThis.sessionStorage) return
  // Two phones may stand side by side.
  const key = `${window.name} ${name}`
  const before = sessionStorage.getItem(key)
  function keep() {
    try {
      sessionStorage.setItem(key, JSON.stringify(read()))
    } catch {
      // Too large, as goods with 100,000 variants.
      sessionStorage.removeItem(key)
    }
  }
  addEventListener('pagehide', keep)
  document.addEventListener('visibilitychange', keep)
  return before ? (JSON.parse(before) as Known) : undefined
}

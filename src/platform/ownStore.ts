/** What the mini program's window is called. */
export const miniProgram = 'mini program'

/** What the keys of a window's own part of the storage begin with. */
export const prefixOf = (windowName: string) => `${windowName}: `

/** Whether this window is the mini program's, in front of the app. */
export const isMiniProgram = window.name === miniProgram

/**
 * Phones side by side, and the mini program in front of the app, share one origin; each gets a part of the storage to
 * itself.
 */
function keepApart(shared: Storage, prefix: string) {
  const keys = () =>
    Object.keys(shared)
      .filter((key) => key.startsWith(prefix))
      .map((key) => key.slice(prefix.length))
  const own = {
    getItem: (key: string) => shared.getItem(prefix + key),
    setItem: (key: string, value: string) => shared.setItem(prefix + key, value),
    removeItem: (key: string) => shared.removeItem(prefix + key),
    clear: () => keys().forEach(own.removeItem),
    key: (index: number) => keys()[index] ?? null,
    get length() {
      return keys().length
    },
  }
  Object.defineProperty(window, 'localStorage', { value: own })
}

if (isMiniProgram || /^phone \d/.test(window.name))
  keepApart((isMiniProgram ? parent : window).localStorage, prefixOf(window.name))

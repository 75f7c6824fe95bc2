const layer = 'mini program'

/** Whether this window is the mini program's, in front of the app. */
export const isMiniProgram = window.name === layer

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
  keepApart((isMiniProgram ? parent : window).localStorage, `${window.name}: `)

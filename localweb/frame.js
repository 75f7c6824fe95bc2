// Comes first in the app's own document while `npm start` serves it.
if (self === top && Math.min(innerWidth, screen.width) >= 700) location.replace(`/localweb/phone.html${location.hash}`)

// All phones of the page share one origin; each gets a part of its storage to itself.
if (/^phone \d/.test(name)) {
  const shared = localStorage
  const prefix = `${name}: `
  const keys = () =>
    Object.keys(shared)
      .filter((key) => key.startsWith(prefix))
      .map((key) => key.slice(prefix.length))
  const own = {
    getItem: (key) => shared.getItem(prefix + key),
    setItem: (key, value) => shared.setItem(prefix + key, value),
    removeItem: (key) => shared.removeItem(prefix + key),
    clear: () => keys().forEach(own.removeItem),
    key: (index) => keys()[index] ?? null,
    get length() {
      return keys().length
    },
  }
  Object.defineProperty(window, 'localStorage', { value: own })
}

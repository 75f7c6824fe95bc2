import type { App } from 'vue'
import { decoded } from '@/lib/outside'

/** The runtime encodes a query once more than it decodes it. */
function decodeQuery(query: Record<string, unknown> = {}) {
  for (const name in query) {
    const text = [query[name]].flat().pop() ?? ''
    query[name] = decoded(String(text)) ?? text
  }
}

/**
 * Vue deletes this mark of a component whose slots are always the same, and a later update of the page would fail: it
 * is found here then. vite/libraries.ts does the same in browsers.
 */
const steady = { _: 1 }

/** Phones bring the framework along, with faults that no build can mend. */
export function mendFramework(app: App) {
  app.mixin({
    beforeCreate() {
      const { attrs, slots } = this.$
      decodeQuery(attrs.__pageQuery as Record<string, unknown> | undefined)
      if (slots._ === steady._) Object.setPrototypeOf(slots, steady)
    },
  })
  // "Back" takes the toast along, and nobody could read what a page says as it closes.
  uni.addInterceptor('hideToast', { invoke: () => false })
}

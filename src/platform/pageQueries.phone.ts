import type { App } from 'vue'
import { decoded } from '@/lib/outside'

/** The phone's runtime encodes a query once more than it decodes it. */
export const decodePageQueries = (app: App) =>
  app.mixin({
    beforeCreate() {
      const query = this.$.attrs.__pageQuery as Record<string, unknown> | undefined
      for (const name in query) {
        const text = [query[name]].flat().pop() ?? ''
        query[name] = decoded(String(text)) ?? text
      }
    },
  })

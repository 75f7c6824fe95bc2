import type { App } from 'vue'

/** In a browser, the router has decoded them. */
export const decodePageQueries = (_: App) => {}

import type { App } from 'vue'

/** In a browser, the build mends it. */
export const mendFramework = (_: App) => {}

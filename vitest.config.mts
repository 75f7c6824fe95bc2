import { mergeConfig } from 'vitest/config'
import { actingPage } from './vite/actingPage'
import config from './vite.node.config.mjs'

/** What `vitest` looks for: it runs the app's code as the app's own build has it. */
export default mergeConfig(config, { plugins: [actingPage], test: { setupFiles: 'vite/noPages.ts' } })

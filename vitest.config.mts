import { mergeConfig } from 'vitest/config'
import { actingPage } from './vite/actingPage'
import config from './vite.node.config.mjs'

/** What `vitest` looks for: it runs the app's code as the app's own build has it. */
export default mergeConfig(config, {
  plugins: [actingPage],
  test: {
    include: ['{src,backend}/**/*.test.ts'],
    setupFiles: 'vite/noPages.ts',
    silent: 'passed-only',
    // A busy machine takes its time: only what hangs reaches the limits. The shorter one says what a test has waited for.
    testTimeout: 30_000,
    expect: { poll: { timeout: 20_000 } },
  },
})

import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

/** For what runs on Node.js: the local backend served with a built app, and the unit tests. */
export default defineConfig({
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  build: { ssr: 'backend/serve.ts', outDir: 'dist/backend', target: 'node20' },
  // A busy machine takes its time: only what hangs reaches the limit.
  test: { include: ['{src,backend}/**/*.test.ts'], silent: 'passed-only', testTimeout: 30_000 },
})

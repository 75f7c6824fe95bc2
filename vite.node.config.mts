import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vite'

/** For what runs on Node.js: the local backend served with a built app, and the unit tests. */
export default defineConfig({
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  build: { ssr: 'backend/serve.ts', outDir: 'dist/backend', target: 'node20' },
})

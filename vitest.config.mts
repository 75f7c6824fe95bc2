/** What `vitest` looks for. */
export { default } from './vite.node.config.mjs'

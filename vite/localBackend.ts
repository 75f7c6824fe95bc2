import type { Duplex } from 'node:stream'
import { getRequestListener } from '@hono/node-server'
import { loadEnv, type Plugin } from 'vite'

type Backend = typeof import('../backend/app')

/** Whoever ends npm ends the shell behind it, but not this server, which would go on and keep the port. */
function endWithNpm() {
  const shell = process.ppid
  if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === shell || process.kill(process.pid), 200)
}

/** `npm start` serves the local backend beside the app, and takes up its changes as it does the app's. */
export const localBackend: Plugin = {
  name: 'orlimo:local-backend',
  apply: 'serve',
  config(_, { mode }) {
    const address = (process.env.VITE_PUBLIC_URL ??= loadEnv(mode, '.').VITE_PUBLIC_URL)
    return { server: { allowedHosts: address ? [new URL(address).hostname] : [] } }
  },
  transformIndexHtml: (_, { path }) =>
    path === '/index.html' ? [{ tag: 'script', attrs: { src: '/localweb/frame.js' } }] : [],
  configureServer(server) {
    endWithNpm()
    let backend: Backend | undefined
    let fresh = Boolean(process.env.FRESH)

    async function current() {
      const loaded = (await server.ssrLoadModule('/backend/app.ts')) as Backend
      if (loaded !== backend) {
        backend?.leave()
        loaded.open(process.env.WORLD ?? '.data/world', fresh)
        fresh = false
        backend = loaded
      }
      return backend
    }

    // A backend that doesn't load, as while somebody writes on it, says so and gets another chance.
    const report = (error: Error) => server.config.logger.error(error.stack ?? error.message)
    server.middlewares.use((request, response, next) => {
      if (!/^\/(api|bucket|txcos|places|qvmr-static|backstage|download|streams)\b/.test(request.url ?? ''))
        return next()
      current().then(({ app }) => getRequestListener(app.fetch)(request, response), next)
    })
    server.httpServer?.on('upgrade', (request, socket, head) => {
      // An error that nobody listens for would end the server.
      socket.on('error', () => {})
      if (request.headers['sec-websocket-protocol']?.startsWith('vite-')) return
      current().then(({ connectPhone }) => connectPhone(request, socket as Duplex, head), report)
    })
    // Another one follows in this process when the settings change.
    server.httpServer?.on('close', () => backend?.leave())
    server.httpServer?.on('listening', () => current().then(({ greeting }) => console.log(`\n  ${greeting}\n`), report))
  },
}

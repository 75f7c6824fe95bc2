import type { Duplex } from 'node:stream'
import { getRequestListener } from '@hono/node-server'
import type { Plugin } from 'vite'

type Backend = typeof import('../backend/app')

/** `npm start` serves the local backend beside the app, and takes up its changes as it does the app's. */
export const localBackend: Plugin = {
  name: 'orlimo:local-backend',
  apply: 'serve',
  transformIndexHtml: (_, { path }) =>
    path === '/index.html' ? [{ tag: 'script', attrs: { src: '/localweb/frame.js' } }] : [],
  configureServer(server) {
    let backend: Backend | undefined
    let fresh = Boolean(process.env.FRESH)

    async function current() {
      const loaded = (await server.ssrLoadModule('/backend/app.ts')) as Backend
      if (loaded !== backend) {
        loaded.open('.data/world.json', fresh)
        fresh = false
        backend = loaded
      }
      return backend
    }

    server.middlewares.use(async (request, response, next) => {
      if (!/^\/(api|bucket|qvmr-static|backstage|download)\b/.test(request.url ?? '')) return next()
      getRequestListener((await current()).app.fetch)(request, response)
    })
    server.httpServer?.on('upgrade', async (request, socket, head) => {
      if (request.url?.startsWith('/phone/')) (await current()).connectPhone(request, socket as Duplex, head)
    })
    server.httpServer?.on('listening', async () => console.log(`\n  ${(await current()).greeting}\n`))
  },
}

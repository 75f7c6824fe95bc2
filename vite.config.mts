import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import type { Duplex } from 'node:stream'
import { getRequestListener } from '@hono/node-server'
import { defineConfig, type Plugin } from 'vite'
import uniPlugin from '@dcloudio/vite-plugin-uni'
import UnoCSS from 'unocss/vite'

const src = fileURLToPath(new URL('./src', import.meta.url))

/** Leads every page of pages.json that isn't written yet to one stand-in. */
const standIns: Plugin = {
  name: 'orlimo:stand-ins',
  enforce: 'pre',
  resolveId(id) {
    const [path, query] = id.split('?')
    const page = path.startsWith(src) ? path : path.replace(/^\.?\/(?=pages\/)/, `${src}/`)
    if (!page.startsWith(`${src}/pages/`) || !page.endsWith('.vue') || existsSync(page)) return
    return `${src}/components/StandIn.vue${query ? `?${query}` : ''}`
  },
}

/** On the phone, the side of a facility that speaks to the phone: push.phone.ts in place of push.ts. */
const phoneSides: Plugin = {
  name: 'orlimo:phone-sides',
  enforce: 'pre',
  apply: () => process.env.UNI_PLATFORM === 'app',
  load(id) {
    const phoneSide = id.replace(/\.ts$/, '.phone.ts')
    if (id.startsWith(`${src}/platform/`) && existsSync(phoneSide)) return readFile(phoneSide, 'utf8')
  },
}

/** `npm start` serves the local backend beside the app, and takes up its changes as it does the app's. */
const localBackend: Plugin = {
  name: 'orlimo:local-backend',
  apply: 'serve',
  transformIndexHtml: (_, { path }) =>
    path === '/index.html' ? [{ tag: 'script', attrs: { src: '/localweb/frame.js' } }] : [],
  configureServer(server) {
    let backend: typeof import('./backend/app') | undefined
    let fresh = Boolean(process.env.FRESH)

    async function current() {
      const loaded = (await server.ssrLoadModule('/backend/app.ts')) as typeof import('./backend/app')
      if (loaded !== backend) {
        loaded.open('.data/world.json', fresh)
        fresh = false
        backend = loaded
      }
      return backend
    }

    server.middlewares.use(async (request, response, next) => {
      if (!/^\/(api|bucket|backstage)\b/.test(request.url ?? '')) return next()
      getRequestListener((await current()).app.fetch)(request, response)
    })
    server.httpServer?.on('upgrade', async (request, socket, head) => {
      if (request.url?.startsWith('/phone/')) (await current()).connectPhone(request, socket as Duplex, head)
    })
    server.httpServer?.on('listening', async () => console.log(`\n  ${(await current()).greeting}\n`))
  },
}

export default defineConfig({
  server: { host: true, port: Number(process.env.PORT ?? 5173), strictPort: true },
  plugins: [
    standIns,
    phoneSides,
    localBackend,
    (uniPlugin as unknown as { default: typeof uniPlugin }).default(),
    UnoCSS(),
  ],
  resolve: { alias: { '@': src } },
})

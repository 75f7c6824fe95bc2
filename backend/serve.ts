/*
 * Opens the world first, then puts the built files behind the app's own routes and listens on one
 * port for both.
 */
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { etag } from 'hono/etag'
import type { AddressInfo } from 'node:net'
import { app, connectPhone, greeting, open } from './app'
import { forEver, keptFor } from './caching'

/** Serves the built app together with the backend: `node dist/backend/serve.js`, with PORT, WORLD, FRESH and APP. */
process.env.VITE_PUBLIC_URL ??= import.meta.env.VITE_PUBLIC_URL
open(process.env.WORLD, Boolean(process.env.FRESH))
const files = serveStatic({ root: process.env.APP ?? 'dist/build/h5', precompressed: true })
// This must stand before the catch-all: a file found here is answered at once, so the no-cache
// rule below isn't reached.
app.use('/assets/*', keptFor(forEver), files)
app.use('/*', etag(), keptFor('no-cache'), files)

const server = serve({ fetch: app.fetch, port: Number(process.env.PORT ?? 5173) }, ({ port }: AddressInfo) => {
  console.log(`http://localhost:${port}/  ${greeting}`)
})
server.on('upgrade', connectPhone)

import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import { isFileLoadingAllowed, type Plugin, type ViteDevServer } from 'vite'
import { isFromHere } from '../backend/address'

let server: ViteDevServer

/**
 * `npm start` is open to the whole network. The server's own list of files that it may hand out (`server.fs`) isn't
 * asked by plugins that read a file by themselves, nor for source maps: these two close that gap.
 */
export const ownFilesAlone: Plugin = {
  name: 'orlimo:own-files-alone',
  enforce: 'pre',
  apply: 'serve',
  configureServer(started) {
    server = started
    // Addresses that no browser sends can end the server.
    server.httpServer?.prependListener('request', (request) => {
      if (!/^\/[!"$-~]*$/.test(request.url)) request.url = '/'
    })
    server.middlewares.use((request, response, next) => {
      const [path] = request.url!.split('?')
      // No browser asks for a way up. What opens a file in the editor opens it on this machine's screen.
      const isRefused = /(\.|%2e){2}/i.test(path) || (/^\/__open-in-editor/i.test(path) && !isFromHere(request))
      if (isRefused) response.writeHead(403).end()
      else next()
    })
  },
  load(id, options) {
    const file = resolve(id.split('?')[0])
    if (!options?.ssr && existsSync(file) && !isFileLoadingAllowed(server, file)) this.error(`${file} stays here`)
  },
}

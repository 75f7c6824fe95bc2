import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import { isFileLoadingAllowed, type Plugin, type ViteDevServer } from 'vite'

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
    server.middlewares.use((request, response, next) => {
      const [path] = request.url!.split('?')
      // No browser asks for a way up.
      if (/(\.|%2e){2}/i.test(path)) response.writeHead(403).end()
      else next()
    })
  },
  load(id, options) {
    const file = resolve(id.split('?')[0])
    if (!options?.ssr && existsSync(file) && !isFileLoadingAllowed(server, file)) this.error(`${file} stays here`)
  },
}

import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { build, type Plugin, type Rollup } from 'vite'

const folder = fileURLToPath(new URL('../localweb/gif', import.meta.url))

/**
 * The app brings along the web page that makes moving pictures. Its scripts are one plain file: phones open it without
 * a server, and take no modules then.
 */
export const gifPage: Plugin = {
  name: 'orlimo:gif-page',
  apply: 'build',
  async generateBundle() {
    const [{ output }] = (await build({
      configFile: false,
      logLevel: 'warn',
      resolve: { alias: { '@': fileURLToPath(new URL('../src', import.meta.url)) } },
      build: {
        write: false,
        copyPublicDir: false,
        lib: { entry: `${folder}/page.ts`, formats: ['iife'], name: 'gifPage', fileName: () => 'page.js' },
      },
    })) as Rollup.RollupOutput[]
    const page = readFileSync(`${folder}/index.html`, 'utf8')
    const files = {
      'index.html': page.replace('type="module" src="./page.ts"', 'src="./page.js"'),
      'page.js': output[0].code,
    }
    for (const [name, source] of Object.entries(files))
      this.emitFile({ type: 'asset', fileName: `localweb/gif/${name}`, source })
  },
}

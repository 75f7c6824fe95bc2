import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import type { HtmlTagDescriptor, Plugin } from 'vite'

const src = fileURLToPath(new URL('../src', import.meta.url))

/** Leads every page of pages.json that isn't written yet to one stand-in. */
export const standIns: Plugin = {
  name: 'orlimo:stand-ins',
  enforce: 'pre',
  configureServer({ watcher, moduleGraph, ws }) {
    const takeUp = (file: string) => {
      if (!file.startsWith(`${src}/pages/`)) return
      moduleGraph.invalidateAll()
      ws.send({ type: 'full-reload' })
    }
    watcher.on('add', takeUp).on('unlink', takeUp)
  },
  resolveId(id) {
    const [path, query] = id.split('?')
    const page = path.startsWith(src) ? path : path.replace(/^\.?\/(?=pages\/)/, `${src}/`)
    if (!page.startsWith(`${src}/pages/`) || !page.endsWith('.vue') || existsSync(page)) return
    return `${src}/components/StandIn.vue${query ? `?${query}` : ''}`
  },
}

/** On the phone, the side of a facility that speaks to the phone: push.phone.ts in place of push.ts. */
export const phoneSides: Plugin = {
  name: 'orlimo:phone-sides',
  enforce: 'pre',
  apply: () => process.env.UNI_PLATFORM === 'app',
  // The phone runs one script: what a browser would fetch later is part of it.
  configResolved({ build }) {
    Object.assign(build.rollupOptions.output!, { inlineDynamicImports: true, manualChunks: undefined })
  },
  load(id) {
    const phoneSide = id.replace(/\.ts$/, '.phone.ts')
    if (id.startsWith(`${src}/platform/`) && existsSync(phoneSide)) return readFile(phoneSide, 'utf8')
  },
}

/** The document asks at once for what the first screens need; else each file would wait for the one before. */
export const firstScreens: Plugin = {
  name: 'orlimo:first-screens',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(_, { bundle = {} }) {
      const isFirst = (module?: string | null) => /pages\/index\/(start|index)\.vue/.test(module ?? '')
      const wanted = new Set<string>()
      const styles = new Set<string>()
      function want(file: string) {
        const chunk = bundle[file]
        if (chunk?.type !== 'chunk' || chunk.isEntry || wanted.has(file)) return
        wanted.add(file)
        chunk.imports.forEach(want)
        chunk.viteMetadata?.importedCss.forEach((style) => styles.add(style))
      }
      for (const file of Object.values(bundle))
        if (file.type === 'chunk' && isFirst(file.facadeModuleId)) want(file.fileName)
      const link = (attrs: HtmlTagDescriptor['attrs']) => ({ tag: 'link', attrs, injectTo: 'head' as const })
      return [
        ...[...wanted].map((file) => link({ rel: 'modulepreload', href: `./${file}` })),
        ...[...styles].map((file) => link({ rel: 'preload', as: 'style', crossorigin: '', href: `./${file}` })),
      ]
    },
  },
}

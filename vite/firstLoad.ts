import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { build } from 'esbuild'
import { PurgeCSS } from 'purgecss'
import type { ManualChunkMeta, OutputAsset, OutputBundle, OutputChunk } from 'rollup'
import type { Plugin } from 'vite'
import { linkedPages as listed } from '../src/app/linkedPages'
import { withIconSheet } from './iconSheet'

const src = fileURLToPath(new URL('../src', import.meta.url))
const fileOf = (page: string) => `${src}/pages/${page}.vue`

const firstScreen = fileURLToPath(new URL('./firstScreen.js', import.meta.url))
const firstPages = ['index/start', 'index/index']
const linkedPages = Object.keys(listed).map((path) => path.replace('/pages/', ''))

/** The first pages, in a module that the app's own script imports. */
const firstScript = `${src}/first.js`

/** Where all other pages are, and what each of them needs: longer than a page, and of no use to the first one. */
const laterScript = `${src}/later.js`
let laterPages = ''

/** These and all that they import. */
function withImports(ids: string[], importsOf: (id: string) => readonly string[] | undefined) {
  const all = new Set(ids)
  for (const id of all) importsOf(id)?.forEach((imported) => all.add(imported))
  return all
}

let settings: Record<string, unknown>
let first: Set<string> | undefined
let linked: Set<string>[] | undefined

/**
 * Each linked page comes as one file, beside what several of them need: on a slow network each further one costs a
 * round trip.
 */
function manualChunks(id: string, { getModuleInfo }: ManualChunkMeta) {
  const importsOf = (module: string) => getModuleInfo(module)?.importedIds
  first ??= withImports([`${src}/main.ts`], importsOf)
  linked ??= linkedPages.map((page) => withImports([fileOf(page)], importsOf))
  if (first.has(id)) return
  const pages = linkedPages.filter((_, place) => linked![place].has(id))
  // Goods and group buys share most of theirs, which is more than what all others share.
  if (pages[0] && pages.every((page) => page.endsWith('/otherGoodsDetail'))) return 'goods'
  return pages[1] ? 'linked' : pages[0]?.replace('/', '-')
}

/** Each word of a script may be a class. */
const words = (code: string) => [...code.split(/[\s"'`]+/), ...(code.match(/[\w-]+/g) ?? [])]

/** The rules that these scripts can need, in their order. */
async function neededStyles(css: string, scripts: OutputChunk[]) {
  const [{ css: needed }] = await new PurgeCSS().purge({
    css: [{ raw: css }],
    content: scripts.map(({ code }) => ({ raw: code, extension: 'js' })),
    defaultExtractor: words,
    safelist: {
      // The page framework and the control kit put their classes together.
      standard: [/^uni-/, /^sar/],
      variables: scripts.flatMap(({ code }) => code.match(/--[\w-]+/g) ?? []),
    },
    variables: true,
  })
  return needed
}

/** Icons that stand in the styles as fonts become files: a browser loads them when it draws one. */
function withFontFiles(styles: string, bundle: OutputBundle) {
  return styles.replace(/url\(data:font\/ttf[^,]*,([^)]*)\)/g, (_, font) => {
    const source = Buffer.from(font, 'base64')
    const fileName = `assets/icons.${createHash('md5').update(source).digest('hex').slice(0, 8)}.ttf`
    bundle[fileName] = { type: 'asset', fileName, source } as unknown as OutputAsset
    return `url(./${fileName})`
  })
}

/** The document brings the styles of the first and the linked pages along, so that these wait for no further file. */
async function splitStyles(html: string, bundle: OutputBundle, entry: string) {
  const links = [...html.matchAll(/<link rel="stylesheet"[^>]* href="\.\/(.*?)">\s*/g)]
  const importsOf = (file: string) => (bundle[file] as OutputChunk).imports
  const atOnce = withImports([entry], importsOf)
  const scriptWith = (module: string) =>
    Object.values(bundle).find((file) => file.type === 'chunk' && module in file.modules)!.fileName
  const linkedScripts = Object.fromEntries(
    linkedPages.map((page) => [
      page,
      [...withImports([scriptWith(fileOf(page))], importsOf)].filter((file) => !atOnce.has(file)),
    ]),
  )
  const files = new Set([...atOnce, ...Object.values(linkedScripts).flat()])
  const scripts = [...files].map((file) => bundle[file] as OutputChunk)
  const sheets = [
    ...new Set([
      ...links.map(([, file]) => file),
      ...scripts.flatMap((script) => [...script.viteMetadata!.importedCss]),
    ]),
  ]
  // Later scripts leave these sheets to `allStyles`.
  scripts.forEach(({ viteMetadata }) => viteMetadata!.importedCss.clear())
  const css = sheets.map((file) => (bundle[file] as OutputAsset).source).join('')
  const styles = withIconSheet(await neededStyles(css, scripts), css)
  const later = scriptWith(laterScript)
  return { html: links.reduce((rest, [link]) => rest.replace(link, ''), html), sheets, styles, linkedScripts, later }
}

/**
 * `loadScript` loads each script that comes later. Most browsers never import one again that has failed to load, until
 * the whole app is loaded anew: all its files are at hand before.
 *
 * With it come the styles that the document left out. The document alone names the sheets: a script keeps its name, and
 * its place in a browser's cache, when only they change.
 *
 * What another page needs is loaded before the first script has found out that it is that page.
 */
const loadAhead = (sheets: string[], linkedScripts: Record<string, string[]>, later: string) => `{
  const once = (load, done = {}) => (file) =>
    (done[file] ??= load(file).catch((error) => {
      delete done[file]
      throw error
    }))
  // Whoever asks for more has these.
  const first = Object.fromEntries([...document.scripts].map(({ src }) => [src, true]))
  const textOf = async (file, cache) => {
    // On a line that has died, it would never end, nor would whoever taps again.
    const answer = await fetch(file, { cache, signal: AbortSignal.timeout?.(60000) })
    if (!answer.ok) throw new Error('Unable to preload ' + file, { cause: answer.status })
    return answer.text()
  }
  const atHand = once(async (file) => {
    // Where a server ends the connection in the middle, WebKit keeps for good what has come, often nothing.
    const isWhole = (await textOf(file)).trimEnd().endsWith(file.endsWith('.css') ? '}' : ';')
    if (!isWhole && !(await textOf(file, 'reload'))) throw new Error('Unable to preload ' + file)
  }, first)
  const applied = once((href) => new Promise((onload, onerror) => {
    document.head.append(Object.assign(document.createElement('link'), { rel: 'stylesheet', href, onload, onerror }))
  }))
  const hrefs = (files, from = location.href) => files.map((file) => new URL(file, from).href)
  const ahead = (files) => files.forEach((file) => atHand(file).catch(() => {}))
  const sheets = hrefs(${JSON.stringify(sheets)})
  window.loadScript = async (load, others = [], from) => {
    const own = /import\\("(.+?)"/.exec(load)[1]
    // Whoever loads a script that needs no styles says so before: the document has the linked pages' own.
    const files = [...(loadScript.isStyled ? [] : sheets), ...hrefs([own, ...others], from)]
    loadScript.isStyled = false
    const styles = files.filter((file) => file.endsWith('.css'))
    const styled = Promise.all(styles.map(atHand)).then(() => Promise.all(styles.map(applied)))
    await Promise.all([styled, ...files.map(atHand)])
    return load()
  }
  // Without the first scripts, nothing else answers a tap.
  const tapped = () => document.querySelector('#app').firstChild || location.reload()
  addEventListener('DOMContentLoaded', () => addEventListener('pointerup', tapped))
  const page = /^#\\/pages\\/([^?]*)/.exec(location.hash)?.[1]
  const linkedScripts = ${JSON.stringify(linkedScripts)}[page]
  if (linkedScripts) ahead(hrefs(linkedScripts))
  if (page && !linkedScripts && !${JSON.stringify(firstPages)}.includes(page))
    ahead([...sheets, ...hrefs([${JSON.stringify(later)}])])
  else addEventListener('load', () => setTimeout(ahead, 3000, sheets))
}`

/**
 * The list of pages has the first ones at hand, and waits for nothing; the linked ones wait for no styles. Where the
 * others are is known once the first page stands.
 */
function withFirstPages(list: string) {
  const others: string[] = []
  const led = list.replace(/import\('\.\/(?:pages\/)?(.*?)\.vue'\)/g, (load, page) => {
    if (firstPages.includes(page)) return `Promise.resolve(first.page${firstPages.indexOf(page)})`
    if (linkedPages.includes(page)) return `(loadScript.isStyled = true, ${load})`
    return `later(${others.push(`() => ${load}`) - 1})`
  })
  laterPages = `export default [${others.join(',\n')}]`
  return `import * as first from '${firstScript}'
${led}
const loadLater = () => (loadScript.isStyled = true, import('${laterScript}'))
const later = (place) => loadLater().then((pages) => pages.default[place]())
addEventListener('load', () => loadLater().catch(() => {}))`
}

/** Styles are for components: a later script of functions alone waits for none. */
const withoutWait = (code: string) => code.replace(/\bimport\("[^"]+(?<!\.vue)"\)/g, '(loadScript.isStyled = true, $&)')

/** Asks for a linked page's record at once. */
async function firstCall(env: Record<string, unknown>) {
  const settings = Object.entries(env).map(([name, value]) => [`import.meta.env.${name}`, JSON.stringify(value)])
  const entry = fileURLToPath(new URL('./firstCall.ts', import.meta.url))
  const define = Object.fromEntries(settings)
  const { outputFiles } = await build({ entryPoints: [entry], bundle: true, minify: true, write: false, define })
  return outputFiles[0].text
}

/** In a browser, the first pages show as soon as a slow network allows. */
export const firstLoad: Plugin = {
  name: 'orlimo:first-load',
  apply: (_, { command }) => command === 'build' && process.env.UNI_PLATFORM !== 'app',
  config: () => ({ build: { rollupOptions: { output: { manualChunks, onlyExplicitManualChunks: true } } } }),
  configResolved: ({ env }) => void (settings = env),
  // The framework lets the names of libraries begin with "..", and no browser finds those.
  outputOptions: (options) => ({ ...options, chunkFileNames: 'assets/[name].[hash].js' }),
  buildStart() {
    this.emitFile({ type: 'chunk', id: firstScript })
  },
  resolveId: (id) => ([firstScript, laterScript].includes(id) ? id : undefined),
  load(id) {
    if (id === laterScript) return laterPages
    if (id === firstScript)
      return firstPages.map((page, place) => `export * as page${place} from '${fileOf(page)}'`).join('\n')
  },
  transform(code, id) {
    if (id.endsWith('/pages-json-js')) return { code: withFirstPages(code), map: null }
    if (id.startsWith(src) && id.endsWith('.ts') && !id.includes('?')) return { code: withoutWait(code), map: null }
    if (id.endsWith('vite/preload-helper.js')) return { code: 'export const __vitePreload = loadScript', map: null }
  },
  transformIndexHtml: {
    order: 'post',
    async handler(document, { bundle = {}, chunk }) {
      const { html, sheets, styles, linkedScripts, later } = await splitStyles(document, bundle, chunk!.fileName)
      return {
        // An iPhone never asks again for what has failed to be preloaded, however often the app is loaded anew.
        html: html.replace(/<link rel="modulepreload"(.*?) href=(".*?")>/g, '<script type="module"$1 src=$2></script>'),
        tags: [
          { tag: 'script', children: readFileSync(firstScreen, 'utf8'), injectTo: 'head' },
          { tag: 'script', children: await firstCall(settings), injectTo: 'head' },
          { tag: 'script', children: loadAhead(sheets, linkedScripts, later), injectTo: 'head' },
          { tag: 'style', children: withFontFiles(styles, bundle), injectTo: 'head' },
        ],
      }
    },
  },
}

import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { PurgeCSS } from 'purgecss'
import type { ManualChunkMeta, OutputAsset, OutputBundle, OutputChunk } from 'rollup'
import type { Plugin } from 'vite'

const src = fileURLToPath(new URL('../src', import.meta.url))
const fileOf = (page: string) => `${src}/pages/${page}.vue`

const firstScreen = fileURLToPath(new URL('./firstScreen.js', import.meta.url))
const firstPages = ['index/start', 'index/index']
/** What shared links open on a fresh phone. */
const linkedPages = ['index/otherIndex', 'association/associationInviteJoin', 'shop/otherGoodsDetail']

/** The first pages, in a module that the app's own script imports. */
const firstScript = `${src}/first.js`

/** These and all that they import. */
function withImports(ids: string[], importsOf: (id: string) => readonly string[] | undefined) {
  const all = new Set(ids)
  for (const id of all) importsOf(id)?.forEach((imported) => all.add(imported))
  return all
}

let first: Set<string> | undefined
let linked: Set<string> | undefined

/** The linked pages come as one file: on a slow network each further one costs a round trip. */
function manualChunks(id: string, { getModuleInfo }: ManualChunkMeta) {
  const importsOf = (module: string) => getModuleInfo(module)?.importedIds
  first ??= withImports([`${src}/main.ts`], importsOf)
  linked ??= withImports(linkedPages.map(fileOf), importsOf)
  return linked.has(id) && !first.has(id) ? 'linked' : undefined
}

/** Each word of a script may be a class. */
const words = (code: string) => [...code.split(/[\s"'`]+/), ...(code.match(/[\w-]+/g) ?? [])]

/** The rules that these scripts can need, in their order. */
async function neededStyles(css: string, scripts: OutputChunk[]) {
  const [{ css: needed }] = await new PurgeCSS().purge({
    css: [{ raw: css }],
    content: scripts.map(({ code }) => ({ raw: code, extension: 'js' })),
    defaultExtractor: words,
    // The page framework and the control kit put their classes together.
    safelist: [/^uni-/, /^sar/],
    variables: true,
  })
  return needed
}

/**
 * The document brings the styles of the first pages along, so that these wait for no further file. All others are
 * loaded before the first script that comes later.
 */
async function splitStyles(html: string, bundle: OutputBundle, entry: string) {
  const links = [...html.matchAll(/<link rel="stylesheet"[^>]* href="\.\/(.*?)">\s*/g)]
  const sheets = links.map(([, file]) => file)
  const atOnce = withImports([entry], (file) => (bundle[file] as OutputChunk).imports)
  for (const chunk of Object.values(bundle)) {
    if (chunk.type !== 'chunk') continue
    const { viteMetadata } = chunk
    viteMetadata!.importedCss = new Set(atOnce.has(chunk.fileName) ? [] : [...sheets, ...viteMetadata!.importedCss])
  }
  const css = sheets.map((file) => (bundle[file] as OutputAsset).source).join('')
  const styles = await neededStyles(
    css,
    [...atOnce].map((file) => bundle[file] as OutputChunk),
  )
  return { html: links.reduce((rest, [link]) => rest.replace(link, ''), html), sheets, styles }
}

/** What another page needs is loaded before the first script has found out that it is that page. */
const loadAhead = (sheets: string[], linkedScript: string) => `{
  const load = (rel, as, files) =>
    files.forEach((file) =>
      document.head.append(Object.assign(document.createElement('link'), { rel, as, href: './' + file, crossOrigin: '' })))
  const sheets = ${JSON.stringify(sheets)}
  const page = /^#\\/pages\\/([^?]*)/.exec(location.hash)?.[1]
  if (${JSON.stringify(linkedPages)}.includes(page)) load('modulepreload', 'script', ['${linkedScript}'])
  if (page && !${JSON.stringify(firstPages)}.includes(page)) load('preload', 'style', sheets)
  else addEventListener('load', () => setTimeout(load, 3000, 'prefetch', 'style', sheets))
}`

/** In a browser, the first pages show as soon as a slow network allows. */
export const firstLoad: Plugin = {
  name: 'orlimo:first-load',
  apply: (_, { command }) => command === 'build' && process.env.UNI_PLATFORM !== 'app',
  config: () => ({ build: { rollupOptions: { output: { manualChunks, onlyExplicitManualChunks: true } } } }),
  // The framework lets the names of libraries begin with "..", and no browser finds those.
  outputOptions: (options) => ({ ...options, chunkFileNames: 'assets/[name].[hash].js' }),
  buildStart() {
    this.emitFile({ type: 'chunk', id: firstScript })
  },
  resolveId: (id) => (id === firstScript ? id : undefined),
  load(id) {
    if (id !== firstScript) return
    // Otherwise the pages would be left to the list of pages, which loads them later.
    return { code: firstPages.map((page) => `import '${fileOf(page)}'`).join('\n'), moduleSideEffects: 'no-treeshake' }
  },
  transform: (code, id) =>
    id.endsWith('/pages-json-js') ? { code: `import '${firstScript}'\n${code}`, map: null } : undefined,
  transformIndexHtml: {
    order: 'post',
    async handler(document, { bundle = {}, chunk }) {
      const { html, sheets, styles } = await splitStyles(document, bundle, chunk!.fileName)
      const linkedScript = Object.keys(bundle).find((file) => /linked\.[^/]*js$/.test(file))!
      return {
        html,
        tags: [
          {
            tag: 'script',
            children: readFileSync(firstScreen, 'utf8'),
            injectTo: 'head-prepend',
          },
          { tag: 'script', children: loadAhead(sheets, linkedScript), injectTo: 'head-prepend' },
          { tag: 'style', children: styles, injectTo: 'head' },
        ],
      }
    },
  },
}

import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const src = fileURLToPath(new URL('../src', import.meta.url))

interface PageList {
  pages: { path: string }[]
  subPackages: { root: string; pages: { path: string }[] }[]
}

function listedPages() {
  const { pages, subPackages } = JSON.parse(readFileSync(`${src}/pages.json`, 'utf8')) as PageList
  const paths = subPackages.flatMap(({ root, pages }) => pages.map(({ path }) => `${root}/${path}`))
  return [...pages.map(({ path }) => path), ...paths]
}

const asyncPage =
  /const \w+Loader = \(\)=>import\((.*?)\)\.then\(.*\nconst (\w+) = defineAsyncComponent\(extend\({loader:\w+},AsyncComponentOptions\)\)/g
const pageRoute = /component:{.*renderPage\((\w+),query\)}},\n {2}loader: \w+,/g

/**
 * What the framework writes out for every page, once: of hundreds, it would weigh as much as a page that a link opens.
 * It would also put the query on the page as attributes, and an address could run scripts. And where a page's script
 * hasn't come, it would load the whole app again: without a network, that ends it.
 */
const asPage = `
function asPage(load) {
  let draw
  // Only for pages that open.
  function prepare() {
    const loader = () => load().then((page) => setupPage(page.default || page))
    // With another key, the page begins anew.
    const attempt = reactive({ key: 0 })
    const retry = () => attempt.key++
    // Since the app was loaded, a newer version has taken the place of that script.
    const onClick = ({ cause }) => (cause === 404 ? () => location.reload() : retry)
    const errorComponent = ({ error }) => createVNode(resolveComponent(async.error), { onClick: onClick(error) })
    const component = defineAsyncComponent({ loader, ...AsyncComponentOptions, errorComponent })
    return () => renderPage(component, attempt)
  }
  return { component: { setup: () => (draw ??= prepare()) } }
}`

/** Lets the type check know the pages of pages.json, and mends the script that the framework makes of it. */
export const pageList: Plugin = {
  name: 'orlimo:page-list',
  buildStart() {
    const file = `${src}/app/pagePath.ts`
    const paths = listedPages().map((path) => `\n  | '/${path}'`)
    const type = `/** Written by the build, from pages.json. */\nexport type PagePath =${paths.join('')}\n`
    if (!existsSync(file) || readFileSync(file, 'utf8') !== type) writeFileSync(file, type)
  },
  transform(code, id) {
    if (!id.endsWith('/pages-json-js')) return
    if (process.env.UNI_PLATFORM === 'app') return
    const list = code.replace(asyncPage, 'const $2 = () => import($1)').replace(pageRoute, '...asPage($1),')
    if (list.includes('Loader')) this.error('The list of pages no longer looks as expected')
    return `import { reactive } from 'vue'\n${list}${asPage}`
  },
}

/** On the phone, the side of a facility that speaks to the phone: push.phone.ts in place of push.ts. */
export const phoneSides: Plugin = {
  name: 'orlimo:phone-sides',
  enforce: 'pre',
  apply: () => process.env.UNI_PLATFORM === 'app',
  // A phone has the whole app already: what a browser loads later is part of its one script.
  outputOptions: (options) => ({ ...options, manualChunks: undefined, inlineDynamicImports: true }),
  load(id) {
    const phoneSide = id.replace(/\.ts$/, '.phone.ts')
    if (id.startsWith(`${src}/platform/`) && existsSync(phoneSide)) return readFile(phoneSide, 'utf8')
  },
  transform: {
    order: 'post',
    // The framework looks for a page's styles among what is imported at once.
    handler(code) {
      const later = [...code.matchAll(/\bimport\((['"][^'"]+\.vue['"])\)/g)].map(([, file]) => `\nimport ${file}`)
      if (later.length) return { code: code + later.join(''), map: null }
    },
  },
}

import { pagesBehind } from '@/platform/pagesBehind'
import { redirect, relaunch } from '@/platform/redirect'
import { useMe } from '@/store/me'
import { asThisPage, inFront, isInFront } from './actingPage'
import type { PagePath } from './pagePath'

/** The page framework's own list, made from pages.json. */
declare const __uniRoutes: { path: string; alias?: string; meta: { isTabBar?: boolean } }[]

const listed = (url: string) => {
  const path = url.split('?')[0]
  return __uniRoutes.find((route) => (route.alias ?? route.path) === path)
}

/** Whether an address is one of the app's pages. */
export const isPage = (url: string) => Boolean(listed(url))

/** A whole record travels as JSON; the page reads it with `parsed`. */
type Query = Record<string, string | number | object | null | undefined>

/** An address with its query, encoded. Names without a value are left out. */
export function withQuery(address: string, query: Query = {}) {
  const pairs = Object.entries(query).flatMap(([name, value]) =>
    value === undefined || value === null || value === ''
      ? []
      : `${name}=${encodeURIComponent(typeof value === 'object' ? JSON.stringify(value) : value)}`,
  )
  return pairs.length ? `${address}${address.includes('?') ? '&' : '?'}${pairs.join('&')}` : address
}

export type PageUrl = PagePath | `${PagePath}?${string}`

/** The address of a page with its query. */
export const pageUrl = (path: PagePath, query?: Query) => withQuery(path, query) as PageUrl

/** Opens a page by its full path, a tab by switching to it. */
export const openPage = (page: PageUrl, query?: Query) => openAddress(withQuery(page, query))

/** These ask whoever is about to close all open pages by opening a tab. */
const questions = new Set<() => Promise<boolean>>()

/** A page that must not close unasked, as a live's, says who asks. Answers how to end that. */
export function askBeforeTabs(ask: () => Promise<boolean>) {
  questions.add(ask)
  return () => questions.delete(ask)
}

async function maySwitch() {
  for (const ask of questions) if (!(await ask())) return false
  return true
}

/**
 * Opens the page that a text from outside names. What isn't a page of the app opens nothing, and neither does a page
 * that people have left meanwhile: nobody waits for it any more.
 */
export async function openAddress(address: string) {
  // The backend may name a page as seen from another one.
  const url = address.replace(/^(\.\.|pages)\//, '/pages/')
  const page = listed(url)
  if (!page || !isInFront()) return
  if (page.meta.isTabBar && !(await maySwitch())) return
  if (!page.meta.isTabBar) uni.navigateTo({ url })
  // Switching to a tab drops the query; only a new load of the tab reads one.
  else if (url.includes('?')) uni.reLaunch({ url })
  else uni.switchTab({ url })
}

/** The page in front, or the one so many steps below it. */
const pageBelow = (steps = 0) => getCurrentPages().reverse()[steps]

/** The path of the page in front, without a leading "/". */
export const currentRoute = () => pageBelow()?.route ?? ''

/** Goes back, or home from a page that a link has opened: it has nothing behind it. */
export const goBack = (pages = 1) =>
  void inFront(() => {
    if (pagesBehind() >= pages) uni.navigateBack({ delta: pages })
    else uni.switchTab({ url: '/pages/index/index' })
  })

/** Opens a page in the place of all others. What isn't a page of the app leads home. */
export const startOver = (url = '') =>
  void inFront(() => {
    const page = listed(url)
    // Tabs need no way home, and whoever has to sign in has no home yet.
    if (page && !page.meta.isTabBar && !url.startsWith('/pages/login/')) relaunch(url)
    else uni.reLaunch({ url: page ? url : '/pages/index/index' })
  })

/** Puts a page in the place of the one in front. Another page that is opening already wins. */
export const replacePage = (path: PagePath, query?: Query) =>
  void inFront(() => redirect(pageUrl(path, query), asThisPage(isInFront)))

/** Names the page in its title bar. */
export const titlePage = (title: string) => void inFront(() => uni.setNavigationBarTitle({ title, fail: () => {} }))

/** Colours its title bar. */
export const colorTitleBar = (frontColor: string, backgroundColor: string) =>
  void inFront(() => uni.setNavigationBarColor({ frontColor, backgroundColor }))

/** Opens a page over the one in front, also in the middle of another move. */
export const coverPage = (path: PagePath, query?: Query) => redirect(pageUrl(path, query), asThisPage(isInFront), true)

/** A page's address with its query. The typings leave them out. */
function addressOf(page?: object) {
  const { path, options } = (page as { $page: { path: string; options: Query } } | undefined)?.$page ?? {}
  return path ? withQuery(path, options) : ''
}

/** The address of the page in front. */
export const currentUrl = () => addressOf(pageBelow())

/** The page under the one in front, if any. */
export const openerUrl = () => addressOf(pageBelow(1))

/** Whether anything lies behind this page. A guest has no home: it would ask for a login. */
export const hasWayBack = () => pagesBehind() > 0 && !(useMe().isGuest && pageBelow(1)?.route === 'pages/index/index')

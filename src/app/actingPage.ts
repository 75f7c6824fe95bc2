import { onHide, onShow } from '@dcloudio/uni-app'
import { getCurrentInstance, onUnmounted, type ComponentInternalInstance } from 'vue'

/** In browsers, each part names its page, and a page knows whether it can be seen. */
type Part = ComponentInternalInstance & { $pageInstance?: Part; __isVisible?: boolean }

/** None, while the script of the next one is still loading. */
function pageInFront() {
  const page = (getCurrentPages().pop() as { $vm: { $: Part } } | undefined)?.$vm.$
  return page?.__isVisible === false ? undefined : page
}

/** `App.vue` belongs to none. */
function pageOf(part: Part) {
  const page = part.$pageInstance ?? part.root
  return (page.proxy as { $mpType?: string } | null)?.$mpType === 'page' ? page : undefined
}

/** Whose code is running, if it was begun earlier, and the part in whose setup it was called. */
let acting: { page?: Part; within: Part | null } | undefined

/** A part in its setup acts for its own page, what was begun earlier for the page that began it, a tap for the one in front. */
function actingPage() {
  const part = getCurrentInstance()
  if (part && part !== acting?.within) return pageOf(part)
  return acting ? acting.page : pageInFront()
}

/** The build puts this around what is kept for later, as a timer's act: it still acts for the page that began it. */
export function asThisPage<Act>(act: Act): Act {
  if (typeof act !== 'function') return act
  const page = actingPage()
  return ((...args: unknown[]) => {
    const before = acting
    acting = { page, within: getCurrentInstance() }
    try {
      return act(...args)
    } finally {
      acting = before
    }
  }) as Act
}

/** And this around all that is awaited, so that what follows does, too. */
export function keepPage<Value>(value: Value) {
  const page = actingPage()
  const resume = () => {
    acting = { page, within: null }
    Promise.resolve().then(() => (acting = undefined))
  }
  return Promise.resolve(value).then(
    (result) => () => (resume(), result),
    (failure) => () => {
      resume()
      throw failure
    },
  )
}

/** The page whose code is running and those below it, from top to bottom; all of them where none is acting. */
export function pagesFromHere() {
  const page = actingPage()
  const open = getCurrentPages().reverse()
  const place = page ? open.findIndex(({ $vm }) => ($vm as { $: Part }).$ === page) : 0
  return place < 0 ? [] : open.slice(place)
}

/** Whether people look at the page whose code is running. */
export function isInFront(page = actingPage()) {
  return !page || page === pageInFront()
}

/**
 * What a page says, asks or closes: at once, or as soon as it is in front again, so that an answer that comes late never
 * gets between people and another page. Once the page has closed, nothing happens, and whoever waits for it goes on.
 */
export function inFront<Result>(act: () => Result): Result | Promise<Awaited<Result> | undefined> {
  const page = actingPage()
  if (isInFront(page)) return act()
  return new Promise((settle) => {
    if (page!.isUnmounted) return settle(undefined)
    const end = follow(page!, (isHere) => {
      if (isHere === false) return
      end()
      settle(isHere && (act() as Awaited<Result>))
    })
  })
}

/**
 * For what shows only while people look at the page whose code is running: tells whether they do, now and from then on.
 * Answers how to end that.
 */
export function followPage(turned: Turned) {
  const page = actingPage()
  turned(isInFront(page))
  return page && !page.isUnmounted ? follow(page, turned) : () => {}
}

/** Hears whether a page is in front; of one that has closed, neither. */
type Turned = (isInFront?: boolean) => void
/** A page keeps its hooks until it closes: it has one set of them for all who follow it. */
const followers = new WeakMap<Part, Set<Turned>>()

function follow(page: Part, turned: Turned) {
  const all = followers.get(page) ?? new Set()
  if (!followers.has(page)) {
    followers.set(page, all)
    const tell = (isInFront?: boolean) => all.forEach((each) => each(isInFront))
    onShow(() => tell(true), page)
    onHide(() => tell(false), page)
    onUnmounted(tell, page)
  }
  all.add(turned)
  return () => all.delete(turned)
}

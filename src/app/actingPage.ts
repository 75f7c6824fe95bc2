import { onShow } from '@dcloudio/uni-app'
import { getCurrentInstance } from 'vue'

type Page = ReturnType<typeof getCurrentPages>[number] & { $vm: { $: Parameters<typeof onShow>[1] } }

const pageInFront = () => getCurrentPages().pop() as Page | undefined

/** Whose code is running, where that isn't the page in front. */
let acting: Page | undefined

/** A page that is being set up acts for itself, whoever has opened it. */
const actingPage = () => (getCurrentInstance() ? undefined : acting) ?? pageInFront()

/** For what a page does later, as when it hears from another one: it still acts as the page in front now. */
export function asThisPage<Args extends unknown[], Result>(act: (...args: Args) => Result) {
  const page = pageInFront()
  return (...args: Args) => {
    const before = acting
    acting = page
    try {
      return act(...args)
    } finally {
      acting = before
    }
  }
}

/** The build puts this around all that a page's code awaits: what follows still knows its page. vite/actingPage.ts */
export function keepPage<Value>(value: Value) {
  const page = actingPage()
  const resume = () => {
    acting = page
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

/**
 * What a page says, asks or opens: at once, or as soon as it is in front again. An answer that comes late never gets
 * between people and another page, and what a page still wanted goes with it.
 */
export function inFront<Result>(act: () => Result): Result | Promise<Awaited<Result>> {
  const page = actingPage()
  if (page === pageInFront()) return act()
  return new Promise((resolve) => {
    let isDone = false
    function doOnce() {
      if (!isDone) resolve(act() as Awaited<Result>)
      isDone = true
    }
    onShow(doOnce, page!.$vm.$)
  })
}

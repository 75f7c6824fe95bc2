import { reactive, ref } from 'vue'
import { goBack, hereNow } from '@/app/navigation'
import { showTipsModel, tellFailure } from '@/lib/tips'

/** For each action under way, the latest last: whether the user is still on the page on which it began. */
const underWay = new Set<() => boolean>()

/**
 * Something that a tap starts. Until it has ended, a second tap does nothing; whatever stops it is told to the
 * user, and `busy` always ends.
 */
export function useAction<Args extends unknown[]>(act: (...args: Args) => Promise<unknown>) {
  const busy = ref(false)
  async function run(...args: Args) {
    if (busy.value) return
    busy.value = true
    const isHere = hereNow()
    underWay.add(isHere)
    try {
      await act(...args)
    } catch (failure) {
      tellFailure(failure)
    } finally {
      underWay.delete(isHere)
      busy.value = false
    }
  }
  return reactive({ busy, run })
}

/** Inside an action: it goes no further without this, and the user reads what is missing. */
export function need(given: unknown, message: string): asserts given {
  if (!given) throw { message }
}

/** How an action leaves its page: back by so many `pages`, or by `to`. */
interface Leaving {
  pages?: number
  to?: () => unknown
  icon?: 'success'
}

/**
 * The end of an action that is done with its page: says so, and a second later goes back, or on with
 * `to: () => replacePage(…)`, unless the user has left by themselves. The action stays busy until the page has gone.
 * Without a message it leaves at once.
 */
export async function leave(message: string, { pages = 1, to = () => goBack(pages), icon }: Leaving = {}) {
  const isStillHere = [...underWay].pop() ?? hereNow()
  if (message) {
    showTipsModel(message, icon)
    await new Promise((done) => setTimeout(done, 1000))
  }
  if (isStillHere()) to()
  await new Promise((done) => setTimeout(done, 500))
}

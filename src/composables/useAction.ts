import { reactive, ref } from 'vue'
import { inFront } from '@/app/actingPage'
import { goBack } from '@/app/navigation'
import { endDraft } from '@/lib/drafts'
import { showTipsModel, tellFailure } from '@/lib/tips'

/**
 * Something that a tap starts. Until it has ended, a second tap does nothing; whatever stops it is told to the
 * user, and `busy` always ends.
 */
export function useAction<Args extends unknown[]>(act: (...args: Args) => Promise<unknown>) {
  const busy = ref(false)
  async function run(...args: Args) {
    if (busy.value) return
    busy.value = true
    try {
      await act(...args)
    } catch (failure) {
      tellFailure(failure)
    } finally {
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
 * `to: () => replacePage(…)`. What was written there is kept no longer. The action stays busy until the page has gone.
 * Without a message it leaves at once.
 */
export async function leave(message: string, { pages = 1, to = () => goBack(pages), icon }: Leaving = {}) {
  endDraft(pages)
  if (message) {
    showTipsModel(message, icon)
    await new Promise((done) => setTimeout(done, 1000))
  }
  await inFront(to)
  await new Promise((done) => setTimeout(done, 500))
}

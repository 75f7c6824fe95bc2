import { reactive, ref } from 'vue'
import { backFromHere } from '@/app/navigation'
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

/**
 * The end of an action that is done with its page: says so, and a second later goes back, unless the user has left
 * by themselves. The action stays busy until the page has gone.
 */
export async function leave(message: string, { pages = 1, icon }: { pages?: number; icon?: 'success' } = {}) {
  const goBack = backFromHere(pages)
  showTipsModel(message, icon)
  await new Promise((done) => setTimeout(done, 1000))
  goBack()
  await new Promise((done) => setTimeout(done, 500))
}

import { reactive, ref } from 'vue'
import { tellFailure } from '@/lib/tips'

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

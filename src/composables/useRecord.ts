import { computed, reactive, ref, toRaw, type Ref } from 'vue'
import { agreed, isPassing, Refused } from '@/api/accepted'
import type { ApiResponse } from '@/api/service'
import { hasWayBack } from '@/app/navigation'
import { changedIn } from '@/lib/changes'
import { reasonFor, tellFailure, withLoading } from '@/lib/tips'

/**
 * The one record that a page is about. `refresh` loads it, and again to bring it up to date: the old one stands
 * until the new one is there, also when none comes. `ListFooter` draws its state, as it does a list's.
 *
 * `turnAway` leads away from a page whose record is refused, as one that is gone. Where nothing lies behind, nobody is
 * led anywhere: the page stays and says it.
 */
export function useRecord<Data>(
  load: () => Promise<ApiResponse<Data>>,
  arrived?: (data: Data) => unknown,
  turnAway?: (refusal: Refused) => unknown,
) {
  const data = ref() as Ref<Data | undefined>
  const state = ref<'idle' | 'loading' | 'failed'>('loading')
  const failure = ref('')
  const isRefused = ref(false)
  let latest = 0
  /** The record as it was loaded, and after each change since. */
  let versions: Data[] = []
  /** What its form has sent last: without an answer, nobody knows whether it has arrived. */
  let sent: object | undefined
  let newest: Promise<void>

  /** Ends with the newest load: one that was overtaken says nothing yet. */
  const refresh = () => (newest = take(++latest))

  async function take(turn: number): Promise<void> {
    if (data.value === undefined) state.value = 'loading'
    try {
      const answer = agreed(await load())
      if (turn !== latest) return newest
      data.value = answer
      versions = [data.value]
      failure.value = ''
      state.value = 'idle'
      arrived?.(answer)
    } catch (reason) {
      if (turn !== latest) return newest
      failure.value = reasonFor(reason)
      isRefused.value = reason instanceof Refused && !isPassing(reason)
      if (isRefused.value && turnAway) {
        data.value = undefined
        if (hasWayBack()) turnAway(reason as Refused)
      }
      if (data.value === undefined) state.value = 'failed'
      else tellFailure(reason)
    }
  }

  return reactive({
    data,
    state,
    /** Why there is no record, or only an old one, for the user. */
    failure,
    /** To load it again wouldn't help. */
    isRefused,
    isEmpty: computed(() => data.value === null || (Array.isArray(data.value) && !data.value.length)),
    refresh,
    retry: refresh,
    /** For a call that takes the whole record: what the form has changed, in the record as others have left it by now. */
    async renewed<Form extends object>(form: Form, formOf: (record: Data) => Form, merged = changedIn<Form>) {
      // What was written meanwhile would be lost.
      const answer = await withLoading(load())
      // Guests may not see it any more: the call itself tells whoever is one by now to sign in.
      if (answer.code && !isPassing(answer)) return form
      const record = merged(formOf(agreed(answer)), form, formOf(toRaw(data.value!)))
      // What was taken back since the last try is a change, too.
      const lastTry = (sent ?? form) as Form
      sent = JSON.parse(JSON.stringify(form))
      return merged(record, form, lastTry)
    },
    /** Changes the record as it is by now, with what else has changed meanwhile. One that was loaded since stays. */
    change(record: Data, change: Partial<Data>) {
      if (!versions.includes(record)) return
      data.value = { ...data.value!, ...change }
      versions.push(data.value)
    },
  })
}

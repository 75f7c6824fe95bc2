import { onLoad, onShow, onUnload } from '@dcloudio/uni-app'
import { onScopeDispose, ref, shallowReactive, unref, watch, type Ref } from 'vue'
import { currentUrl } from '@/app/navigation'
import { parsed } from '@/lib/outside'
import { storage } from '@/lib/storage'
import { useMe } from '@/store/me'
import { useUnsaved } from './useUnsaved'

type Key = `draft-${string}` | `inputCreateDate${number}`

declare module '@/lib/storage' {
  interface Stored {
    /** What a user hasn't sent yet. Each name bears that user's id. */
    [draft: Key]: string
  }
}

/**
 * What is filled into a form: the phone keeps it from `open` to `end`, also while the app is closed. Of two forms with
 * the same draft, the lower one goes on with what was typed into the upper one.
 */
export function useDraft<Form extends object>(
  keyOf: () => Key,
  form: () => Form | undefined,
  resume: (draft?: Partial<Form>) => void,
) {
  let key: Key | undefined
  let kept: string | undefined

  function takeUp() {
    if (!key || storage.get(key) === kept) return
    kept = storage.get(key)
    resume(parsed(kept ?? ''))
  }
  onShow(takeUp)

  function keep() {
    if (!key) return
    kept = JSON.stringify(form())
    if (!kept) return storage.remove(key)
    try {
      storage.set(key, kept)
    } catch {
      // Too large for a browser's storage, as goods with 100,000 variants.
      end()
    }
  }
  watch(form, keep, { deep: true })

  function end() {
    if (key) storage.remove(key)
    key = undefined
  }
  return {
    open() {
      key = keyOf()
      kept = storage.get(key)
      resume(parsed(kept ?? ''))
    },
    keep,
    end,
  }
}

/** Forms of open pages that wait for their record. */
const awaited = shallowReactive(new Set<symbol>())

/** Settles once the form of the page in front is there, with all that was kept of it. */
export const formIsThere = () =>
  new Promise<void>((done) =>
    watch(
      () => awaited.size,
      (count) => count || done(),
      { immediate: true },
    ),
  )

/**
 * For each page on which people write or choose, after its own `onLoad`: a reload, which phones do by themselves, costs
 * them nothing. The draft goes with its page, and whoever would lose it by a tap on a message is asked before.
 * `reactive({ text, pictures })` makes one form of several refs; `isThere` tells when an edited record has filled it.
 */
export function useKeptForm<Form extends object>(form: Ref<Form | undefined> | Form, isThere = () => true) {
  const read = () => unref(form) as Form | undefined
  const { id } = useMe()
  if (!id) return
  let untouched: string | undefined
  function isTouched() {
    // Read in any case: Vue calls again once what was read has changed.
    const now = JSON.stringify(read())
    return untouched !== undefined && now !== untouched
  }
  const draft = useDraft(
    () => `draft-${id}-${currentUrl()}`,
    () => (isTouched() ? read() : undefined),
    (kept = {}) => {
      for (const [name, value] of Object.entries(kept)) {
        const field = read()![name as keyof Form]
        const isRecord = value && field && typeof field === 'object' && !Array.isArray(field)
        // The page may hold on to a record of its own.
        if (isRecord) Object.assign(field, value)
        else Object.assign(read()!, { [name]: value })
      }
    },
  )

  const self = Symbol()
  awaited.add(self)
  onScopeDispose(() => awaited.delete(self))
  const hasLoaded = ref(false)
  onLoad(() => void (hasLoaded.value = true))
  watch(
    () => hasLoaded.value && read() && isThere(),
    (isReady) => {
      if (!isReady || !awaited.has(self)) return
      untouched = JSON.stringify(read())
      draft.open()
      awaited.delete(self)
    },
    // A page's part is set up after its page has loaded.
    { immediate: true },
  )
  useUnsaved(isTouched)
  // Whose login has ended finds it again.
  onUnload(() => (useMe().id === id ? draft.end() : draft.keep()))
}

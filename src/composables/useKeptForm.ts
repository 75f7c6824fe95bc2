import { onLoad, onUnload } from '@dcloudio/uni-app'
import { shallowRef, toValue, watch, type MaybeRefOrGetter } from 'vue'
import { askBeforeTabs } from '@/app/navigation'
import { currentDraft, hasDrafts } from '@/lib/drafts'
import { parsed } from '@/lib/outside'
import { storage } from '@/lib/storage'
import { isConfirmed } from '@/lib/tips'
import { useMe } from '@/store/me'

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** What has become of a value, field by field. Another record than before, by its `id`, is taken whole, and so are lists. */
function changeOf(now: unknown, before: unknown): unknown {
  if (!isRecord(now) || !isRecord(before) || now.id !== before.id)
    return JSON.stringify(now) === JSON.stringify(before) ? undefined : (now ?? null)
  const changes = Object.keys({ ...before, ...now }).flatMap((name) => {
    const change = changeOf(now[name], before[name])
    return change === undefined ? [] : [[name, change]]
  })
  return changes.length ? Object.fromEntries(changes) : undefined
}

/** The page may hold on to a record within its form: that one stays, and changes. */
function restore(form: Fields, changes: Fields) {
  for (const [name, change] of Object.entries(changes)) {
    const field = form[name]
    if (isRecord(field) && isRecord(change)) restore(field, change)
    else form[name] = change ?? undefined
  }
}

/** What a form has changed since `before`, in the record as others have left it meanwhile. */
export function changedIn<Form extends object>(latest: Form, form: Form, before: Form) {
  restore(latest as Fields, (changeOf(form, before) ?? {}) as Fields)
  return latest
}

/** Settles once the form of the page that was opened last is there, with all that was kept of it. */
export let formIsThere = Promise.resolve()

const mayClose = async () => !hasDrafts() || isConfirmed('返回将不保存任何信息', '提示')

/**
 * For each page on which people write or choose, after its own `onLoad`: what they have changed is there again when the
 * phone has loaded the page anew or ended the app, in the record as it is by then. `leave` and "back" end that, and
 * whoever would lose it by a tap on a message is asked before.
 *
 * `reactive({ text, pictures })` makes one form of several refs. A getter answers `undefined` until an edited record has
 * come, and `null` while the page keeps nothing, as behind a dialog that is closed.
 */
export function useKeptForm(form: MaybeRefOrGetter<object | null | undefined>) {
  const { id, isGuest } = useMe()
  if (isGuest) return
  const read = () => toValue(form) as Fields | null | undefined
  let draft: ReturnType<typeof currentDraft>
  const original = shallowRef<Fields>()
  let arrived: () => void
  formIsThere = new Promise((done) => (arrived = done))

  function begin() {
    const now = read()
    if (now === undefined) return
    if (!now) original.value = undefined
    else if (!original.value) {
      const before = parsed<Fields>(JSON.stringify(now))!
      restore(now, parsed<Fields>(storage.get(draft) ?? '') ?? {})
      original.value = before
      keep()
    }
    arrived()
  }
  onLoad(() => {
    draft = currentDraft()
    askBeforeTabs(mayClose)
    begin()
  })
  watch(read, begin)

  function changes() {
    const now = read()
    return now && original.value ? JSON.stringify(changeOf(now, original.value)) : undefined
  }
  function keep() {
    const text = changes()
    try {
      if (text) return storage.set(draft, text)
    } catch {
      // Too large for a browser's storage, as goods with 100,000 variants.
    }
    storage.remove(draft)
  }
  watch(changes, keep)
  // Whose login has ended finds it again.
  onUnload(() => useMe().is(id) && storage.remove(draft))
}

import { onLoad } from '@dcloudio/uni-app'
import { isReactive, toRaw, toValue, watch, type MaybeRefOrGetter } from 'vue'
import { openForm } from '@/lib/drafts'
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

/**
 * A record that the page holds on to within its form stays, and changes. All others may be the app's own, as in a list
 * to choose from: a new one takes their place.
 */
function restore(form: Fields, changes: Fields) {
  for (const [name, change] of Object.entries(changes)) {
    const field = form[name]
    const isPart = isRecord(field) && isRecord(change) && !('id' in change)
    if (isPart && isReactive(toRaw(form)[name])) restore(field, change)
    else form[name] = isPart ? restore({ ...field }, change) : (change ?? undefined)
  }
  return form
}

/** What a form has changed since `before`, in the record as others have left it meanwhile. */
export function changedIn<Form extends object>(latest: Form, form: Form, before: Form) {
  restore(latest as Fields, (changeOf(form, before) ?? {}) as Fields)
  return latest
}

/** Settles once the form of the page that was opened last is there, with all that was kept of it. */
export let formIsThere = Promise.resolve()

/**
 * For each page on which people write or choose, after its own `onLoad`: what they have changed is there again when the
 * browser has loaded the app anew, in the record as it is by then, and whoever would lose it by a tap on a message is
 * asked before. It belongs to this one visit of the page, and goes with it.
 *
 * `reactive({ text, pictures })` makes one form of several refs. A getter answers `undefined` until an edited record has
 * come, and `null` while the page keeps nothing, as behind a dialog that is closed.
 */
export function useKeptForm(form: MaybeRefOrGetter<object | null | undefined>) {
  if (useMe().isGuest) return
  const read = () => toValue(form) as Fields | null | undefined
  let takeDraft: ReturnType<typeof openForm>
  /** As it was before it was changed, or sent. */
  let original: Fields | undefined
  let arrived: () => void
  formIsThere = new Promise((done) => (arrived = done))

  const settle = () => (original = JSON.parse(JSON.stringify(read() ?? null)))
  function begin() {
    const now = read()
    if (now === undefined) return
    if (!now) original = undefined
    else if (!original) {
      settle()
      restore(now, takeDraft() as Fields)
    }
    arrived()
  }
  function changes() {
    const now = read()
    return now && original ? (changeOf(now, original) as object | undefined) : undefined
  }
  onLoad(() => {
    takeDraft = openForm({ changes, settle })
    begin()
  })
  watch(read, begin)
}

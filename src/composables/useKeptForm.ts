import { onLoad } from '@dcloudio/uni-app'
import { toValue, watch, type MaybeRefOrGetter } from 'vue'
import { changeOf, restore, type Fields } from '@/lib/changes'
import { openForm } from '@/lib/drafts'
import { useMe } from '@/store/me'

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

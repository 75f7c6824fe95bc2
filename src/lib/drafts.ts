import { pagesFromHere } from '@/app/actingPage'
import { outlastReload } from '@/platform/reload'
import { useMe } from '@/store/me'
import type { Id } from '@/api/records/user'

/** What was changed on a page and not sent yet, when the browser loaded the app anew. */
interface Draft {
  userId?: Id
  address: string
  changes: object
}

/** What people write or choose on an open page. */
interface Form {
  changes: () => object | undefined
  /** What stands there is sent: only what changes from now on counts. */
  settle: () => void
}

/** The typings leave it out. The browser's history keeps the number over a reload, and gives it to no later visit. */
interface Page {
  $page: { id: number; fullPath: string }
}

const pages = () => getCurrentPages() as unknown as Page[]

const forms = new Map<Page, Form & { userId?: Id }>()

/** By the visit of their page. Those of pages that a reload has closed wait for "back" to open them again. */
const drafts: Record<number, Draft> = outlastReload('drafts', openDrafts) ?? {}

function openDrafts() {
  const open = { ...drafts }
  for (const [{ $page }, { userId, changes }] of forms) {
    const changed = changes()
    if (changed) open[$page.id] = { userId, address: $page.fullPath, changes: changed }
  }
  return open
}

/** The form of the page that has just opened. Answers what was written there before a reload, and how the visit ends. */
export function openForm(form: Form) {
  const page = pages().pop()!
  const { id, fullPath } = page.$page
  const me = useMe()
  forms.set(page, { ...form, userId: me.id })
  // After a reload, and after "back", a page is the only one. Whoever goes forward to it begins another visit.
  const isReopened = pages().length === 1 && drafts[id]?.address === fullPath && me.is(drafts[id].userId)
  if (!isReopened) delete drafts[id]
  return {
    takeDraft() {
      const { changes = {} } = drafts[id] ?? {}
      delete drafts[id]
      return changes
    },
    end() {
      delete drafts[id]
      forms.delete(page)
    },
  }
}

/** Whether an open page has texts that would be lost with it. */
export const hasDrafts = () => [...forms.values()].some(({ changes }) => changes())

/** What was written on the acting page is sent, or that on so many pages: nothing brings it back. */
export const endDraft = (count = 1) =>
  (pagesFromHere().slice(0, count) as unknown as Page[]).forEach((page) => forms.get(page)?.settle())

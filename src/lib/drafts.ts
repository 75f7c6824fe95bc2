import { onUnload } from '@dcloudio/uni-app'
import { pagesFromHere } from '@/app/actingPage'
import { forgetMissed } from '@/app/events'
import { askBeforeTabs } from '@/app/navigation'
import { outlastReload } from '@/platform/reload'
import { useMe } from '@/store/me'
import type { Id } from '@/api/records/user'
import { isConfirmed } from './tips'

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
let drafts: Record<number, Draft> = outlastReload('drafts', openDrafts) ?? {}

function openDrafts() {
  const open = { ...drafts }
  for (const [{ $page }, { userId, changes }] of forms) {
    const changed = changes()
    if (changed) open[$page.id] = { userId, address: $page.fullPath, changes: changed }
  }
  return open
}

/** The form of the page that has just opened. Answers how to get what was written there before a reload, once. */
export function openForm(form: Form) {
  const page = pages().pop()!
  const { id, fullPath } = page.$page
  const me = useMe()
  forms.set(page, { ...form, userId: me.id })
  // After a reload, and after "back", a page is the only one. Whoever goes forward to it begins another visit.
  const isReopened = pages().length === 1 && drafts[id]?.address === fullPath && me.is(drafts[id].userId)
  if (!isReopened) delete drafts[id]
  function takeDraft() {
    const { changes = {} } = drafts[id] ?? {}
    delete drafts[id]
    return changes
  }
  onUnload(() => {
    takeDraft()
    forms.delete(page)
  })
  return takeDraft
}

/** Pages that a reload has closed stay closed: neither what was written there comes back, nor what was chosen for them. */
function endClosed() {
  drafts = {}
  forgetMissed()
}

/** What was written on the acting page is sent, or that on so many pages: nothing brings it back. */
export function endDraft(count = 1) {
  const open = pagesFromHere().slice(0, count) as unknown as Page[]
  open.forEach((page) => forms.get(page)?.settle())
  if (open.length && open.length < count) endClosed()
}

// Whoever opens a tab closes all pages, for good.
askBeforeTabs(async () => {
  const isAgreed = !Object.keys(openDrafts()).length || (await isConfirmed('返回将不保存任何信息', '提示'))
  if (isAgreed) endClosed()
  return isAgreed
})

import { onUnload } from '@dcloudio/uni-app'
import { pagesFromHere } from '@/app/actingPage'
import { forgetMissed } from '@/app/events'
import { askBeforeTabs } from '@/app/navigation'
import { outlastReload } from '@/platform/reload'
import { useMe } from '@/store/me'
import { isConfirmed } from './tips'

/** What people write or choose on an open page. */
interface Form {
  changes: () => object | undefined
  /** What stands there is sent: only what changes from now on counts. */
  settle: () => void
}

const forms = new Map<object, Form & { visit: string }>()

/** What was changed and not sent, by its visit. Where a reload has closed the page, it waits for "back" to open it again. */
let drafts: Record<string, object> = outlastReload('drafts', openDrafts) ?? {}

function openDrafts() {
  const open = { ...drafts }
  for (const { visit, changes } of forms.values()) {
    const changed = changes()
    if (changed) open[visit] = changed
  }
  return open
}

/** The form of the page that has just opened. Answers how to get what was written there before a reload, once. */
export function openForm(form: Form) {
  const pagesBelow = getCurrentPages()
  const page = pagesBelow.pop()!
  // The browser's history keeps the number of a page over a reload, and gives it to no later one. The typings leave it out.
  const { id, fullPath } = (page as unknown as { $page: { id: number; fullPath: string } }).$page
  const visit = [useMe().id, id, fullPath].join(' ')
  function takeDraft() {
    const draft = drafts[visit]
    delete drafts[visit]
    return draft ?? {}
  }
  // After a reload, and after "back", a page is the only one. Whoever goes forward to it begins another visit.
  if (pagesBelow.length) takeDraft()
  forms.set(page, { ...form, visit })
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
  const open = pagesFromHere().slice(0, count)
  open.forEach((page) => forms.get(page)?.settle())
  if (open.length && open.length < count) endClosed()
}

// Whoever opens a tab closes all pages, for good.
askBeforeTabs(async () => {
  // After a login that has ended, somebody else's may still wait.
  const isWritten = Object.keys(openDrafts()).some((visit) => visit.startsWith(`${useMe().id} `))
  const isAgreed = !isWritten || (await isConfirmed('返回将不保存任何信息', '提示'))
  if (isAgreed) endClosed()
  return isAgreed
})

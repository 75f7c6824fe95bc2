import { isInFront, pagesFromHere } from '@/app/actingPage'
import { placeInHistory } from '@/platform/pagesBehind'
import { useMe } from '@/store/me'
import { storage } from './storage'

type Draft = `draft-${string}`

declare module './storage' {
  interface Stored {
    /** What a user has written on the page of an address, and not sent yet. Each name bears that user's id. */
    [draft: Draft]: string
    /** The activity that a user is writing. */
    [newActivity: `inputCreateDate${number}`]: string
  }
}

/** The addresses of open pages. The typings leave them out. */
const addressesOf = (pages: object[]) => pages.map((page) => (page as { $page: { fullPath: string } }).$page.fullPath)

const draftFor = (address?: string): Draft => `draft-${useMe().id}-${address}`

/** The draft of the page in front. */
export const currentDraft = () => draftFor(addressesOf(getCurrentPages()).pop())

/** Whether an open page has texts that would be lost with it. */
export const hasDrafts = () => addressesOf(getCurrentPages()).some((address) => storage.get(draftFor(address)))

/** What was written on the acting page is sent, or that on so many `pages`: nothing brings it back. */
export function endDraft(pages = 1) {
  const open = addressesOf(pagesFromHere())
  // A reload has closed the page below, but "back" would open it with its texts.
  if (open.length < pages && isInFront()) open.push(placeInHistory().back ?? '')
  for (const address of open.slice(0, pages)) storage.remove(draftFor(address))
}

import { inFront } from '@/app/actingPage'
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

/** The addresses of all open pages, that of the page in front first. The typings leave them out. */
const addresses = () =>
  getCurrentPages()
    .reverse()
    .map((page) => (page as unknown as { $page: { fullPath: string } }).$page.fullPath)

const draftFor = (address?: string): Draft => `draft-${useMe().id}-${address}`

/** The draft of the page in front. */
export const currentDraft = () => draftFor(addresses()[0])

/** Whether an open page has texts that would be lost with it. */
export const hasDrafts = () => addresses().some((address) => storage.get(draftFor(address)))

/** What was written on this page is sent, or that on so many `pages`: nothing brings it back. */
export const endDraft = (pages = 1) =>
  void inFront(() => {
    const open = addresses()
    // A reload has closed the page below, but "back" would open it with its texts.
    if (open.length < pages) open.push(placeInHistory().back ?? '')
    for (const address of open.slice(0, pages)) storage.remove(draftFor(address))
  })

import { computed, onUnmounted, shallowReactive, watch, type WatchSource } from 'vue'
import { asThisPage, isInFront } from '@/app/actingPage'

/** What lies over the pages, the latest last. */
const covers = shallowReactive(new Map<symbol, { isHere(): boolean; close(): void }>())

/** Whether something lies over a page. Players hide then: a phone draws them above everything. */
export const isCovered = computed(() => covers.size > 0)

/**
 * For whatever opens over a page: the back key closes it before it leaves the page. What is only there while it is open
 * needs no `isOpen`. The kit's pop-ups have this.
 */
export function useCover(close: () => void, isOpen: WatchSource<unknown> = () => true) {
  const self = Symbol()
  const follow = (opens: unknown) =>
    opens ? covers.set(self, { isHere: asThisPage(isInFront), close }) : covers.delete(self)
  watch(isOpen, follow, { immediate: true })
  onUnmounted(() => covers.delete(self))
}

const latest = () => [...covers.values()].filter(({ isHere }) => isHere()).pop()

/** Whether a press of the back key is for what lies over the page. Pages that ask before they close let it pass. */
export const isForCover = ({ from }: { from: string }) => from === 'backbutton' && Boolean(latest())

/** What `Page` does about each press. */
export function closeCover(press: { from: string }) {
  const isTaken = isForCover(press)
  if (isTaken) latest()!.close()
  return isTaken
}

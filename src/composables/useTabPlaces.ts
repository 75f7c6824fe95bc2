import { nextTick, ref, watch, type Ref } from 'vue'

/**
 * From deep in a tab's list, another one begins at its top, or where it was left, also where the page itself leads to it.
 * `id` is the element's that begins where the tabs' names have their place. `still` is a tab with which the page can't
 * scroll: whoever comes from there hasn't gone up by themselves.
 */
export function useTabPlaces(id: string, current: Ref<number | undefined>, still?: number) {
  /** A short list is to be drawn out, so that the names stay where they are. */
  const isScrolledPast = ref(false)
  /** How much of each list had passed below the names when it was left. */
  const depths: number[] = []

  function keepPlace(tab = -1, left = -1) {
    isScrolledPast.value = true
    // Asked before the other list takes the place of this one.
    uni
      .createSelectorQuery()
      .select(`#${id}`)
      .boundingClientRect()
      .selectViewport()
      .scrollOffset(() => {})
      .exec(async ([block, page]: [UniApp.NodeInfo | null, UniApp.NodeInfo]) => {
        // Its page may have been left.
        const depth = -Math.round(block?.top ?? 1)
        depths[left] = Math.max(0, depth)
        const aim = tab === left ? 0 : (depths[tab] ?? 0)
        isScrolledPast.value = depth >= 0 || (left === still && aim > 0)
        await nextTick()
        if (isScrolledPast.value) uni.pageScrollTo({ scrollTop: page.scrollTop! - depth + aim, duration: 0 })
      })
  }
  watch(current, keepPlace)

  return { isScrolledPast, keepPlace }
}

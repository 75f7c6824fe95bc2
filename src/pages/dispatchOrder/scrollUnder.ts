/** Where elements of the page in front stand on the screen. */
export const measured = (selector: string) =>
  new Promise<UniApp.NodeInfo[]>((resolve) =>
    uni
      .createSelectorQuery()
      .selectAll(selector)
      .boundingClientRect((places) => resolve(places as UniApp.NodeInfo[]))
      .exec(),
  )

/** Scrolls the page until an element stands right under a bar that stays in sight. */
export function scrollUnder(bar: string, target: string) {
  uni
    .createSelectorQuery()
    .select(`#${bar}`)
    .boundingClientRect()
    .select(`#${target}`)
    .boundingClientRect()
    .selectViewport()
    .scrollOffset(() => {})
    .exec(([above, below, page]: UniApp.NodeInfo[]) => {
      // The page may have been left by now.
      if (below) uni.pageScrollTo({ scrollTop: page.scrollTop! + below.top! - above.bottom!, duration: 0 })
    })
}

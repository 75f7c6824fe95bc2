/** The page framework's own list, made from pages.json. */
declare const __uniRoutes: { path: string; alias?: string; meta: { isTabBar?: boolean } }[]

const listed = (url: string) => {
  const path = url.split('?')[0]
  return __uniRoutes.find((route) => (route.alias ?? route.path) === path)
}

export const isPage = (url: string) => Boolean(listed(url))

/** Opens a page by its full path, a tab by switching to it. What isn't a page of the app opens nothing. */
export function openPage(url: string) {
  const page = listed(url)
  if (page?.meta.isTabBar) uni.switchTab({ url })
  else if (page) uni.navigateTo({ url })
}

/** A page that a link opened has nothing behind it: "back" then leads home. */
export function goBack() {
  if (getCurrentPages().length > 1) uni.navigateBack()
  else uni.switchTab({ url: '/pages/index/index' })
}

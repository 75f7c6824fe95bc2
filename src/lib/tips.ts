/** The app's toast. Settles when it has gone. */
export function showTipsModel(title = '提示', icon: 'none' | 'success' | 'loading' = 'none', duration = 2000) {
  uni.showToast({ title, icon, duration })
  return new Promise<void>((resolve) => setTimeout(resolve, duration))
}

import type { Plugin } from 'vite'

/** In a browser, the app has one page more than pages.json lists: there shared pieces are tried out by themselves. */
export const tryoutPage: Plugin = {
  name: 'orlimo:tryout-page',
  enforce: 'pre',
  apply: () => process.env.UNI_PLATFORM !== 'app',
  transform(code, id) {
    if (!id.endsWith('/pages-json-js')) return
    const listed = JSON.parse(code)
    listed.pages.push({ path: 'tryouts/page', style: { navigationBarTitleText: '试用组件' } })
    return { code: JSON.stringify(listed), map: null }
  },
}

import type { OutputAsset } from 'rollup'
import type { Plugin } from 'vite'

const drawn =
  /([^{}]+)\{--un-icon:url\("data:image\/svg\+xml;utf8,%3Csvg [^"]*?%3E(.*?)%3C%2Fsvg%3E"\);-webkit-mask:.*?;mask-size:100% 100%/g

const drawings = (css: string) => [...new Set([...css.matchAll(drawn)].map(([, , icon]) => icon))]

/**
 * Puts all icons on one picture, of which each shows its part: a browser needs as long for every single one as for
 * dozens of elements. Between two icons the height of one is free, so that none shows another's edge. `all`: the styles
 * that replace these later, and have each icon at the same place.
 */
export function withIconSheet(css: string, all = css) {
  const icons = drawings(css)
  if (!icons[0]) return css
  const places = drawings(all)
  const height = places.length * 2 - 1
  const onSheet = icons
    .map((icon) => `%3Cg transform='translate(0 ${places.indexOf(icon) * 48})'%3E${icon}%3C/g%3E`)
    .join('')
  const sheet = `url("data:image/svg+xml;utf8,%3Csvg preserveAspectRatio='none' viewBox='0 0 24 ${height * 24}' xmlns='http://www.w3.org/2000/svg'%3E${onSheet}%3C/svg%3E")`
  // All browsers know the rule by this name, older ones by no other.
  const mask = '-webkit-mask'
  const selectors: string[] = []
  const placed = css.replace(drawn, (_, selector, icon) => {
    selectors.push(selector)
    const place = (places.indexOf(icon) / (places.length - 1 || 1)) * 100
    return `${selector}{${mask}-position:0 ${place.toFixed(4)}%`
  })
  return `${placed}${selectors.join()}{${mask}-image:${sheet};${mask}-size:100% ${height}00%;${mask}-repeat:no-repeat}`
}

export const iconSheet: Plugin = {
  name: 'orlimo:icon-sheet',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const sheets = Object.values(bundle).filter(({ fileName }) => fileName.endsWith('.css')) as OutputAsset[]
      for (const sheet of sheets) sheet.source = withIconSheet(String(sheet.source))
      const left = sheets.find(({ source }) => String(source).includes('--un-icon'))
      if (left) this.error(`${left.fileName} has icons that no longer look as expected`)
    },
  },
}

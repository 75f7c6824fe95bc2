import type { OutputAsset } from 'rollup'
import type { Plugin } from 'vite'

const drawn =
  /([^{}]+)\{--un-icon:url\("data:image\/svg\+xml;utf8,%3Csvg [^"]*?%3E(.*?)%3C%2Fsvg%3E"\);-webkit-mask:.*?;mask-size:100% 100%/g

/**
 * Puts all icons on one picture, of which each shows its part: a browser needs as long for every single one as for
 * dozens of elements. Between two icons the height of one is free, so that none shows another's edge.
 */
export function withIconSheet(css: string) {
  const rules = [...css.matchAll(drawn)]
  const icons = [...new Set(rules.map(([, , icon]) => icon))]
  if (!icons[0]) return css
  const height = icons.length * 2 - 1
  const drawings = icons.map((icon, place) => `%3Cg transform='translate(0 ${place * 48})'%3E${icon}%3C/g%3E`).join('')
  const sheet = `url("data:image/svg+xml;utf8,%3Csvg viewBox='0 0 24 ${height * 24}' xmlns='http://www.w3.org/2000/svg'%3E${drawings}%3C/svg%3E")`
  // All browsers know the rule by this name, older ones by no other.
  const mask = '-webkit-mask'
  const placed = css.replace(drawn, (_, selector, icon) => {
    const place = (icons.indexOf(icon) / (icons.length - 1 || 1)) * 100
    return `${selector}{${mask}-position:0 ${place.toFixed(4)}%`
  })
  const selectors = rules.map(([, selector]) => selector).join()
  return `${placed}${selectors}{${mask}-image:${sheet};${mask}-size:100% ${height}00%;${mask}-repeat:no-repeat}`
}

export const iconSheet: Plugin = {
  name: 'orlimo:icon-sheet',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const sheets = Object.values(bundle).filter(({ fileName }) => fileName.endsWith('.css')) as OutputAsset[]
      for (const sheet of sheets) sheet.source = withIconSheet(String(sheet.source))
    },
  },
}

import { bucketRoot } from '@/app/config'
import { webAddress } from '@/lib/outside'
import { sized } from './sized'

/** A node as the framework's `rich-text` takes it, which drops every attribute that could start something. */
type HtmlNode = HtmlElement | { type: 'text'; text: string }
interface HtmlElement {
  name: string
  attrs: Record<string, string>
  children: HtmlNode[]
}

type HtmlPart = { nodes: HtmlNode[] } | { video: string; cover?: string }

const unseen = /<!--[\s\S]*?(?:-->|$)|<(script|style)\b[\s\S]*?(?:<\/\1\s*>|$)/gi
const piece =
  /<video\b([^>]*>(?:(?:(?!<video\b)[\s\S])*?<\/video\s*>)?)|<(\/?)([a-z][\w:-]*)((?:"[^"]*"|'[^']*'|[^"'>])*)>|[^<]+|</gi
const attribute = /([\w:-]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'>]+))/g

const attributesIn = (text: string) =>
  Array.from(text.matchAll(attribute), ([, name, ...values]) => [
    name.toLowerCase(),
    values.join('').replace(/&amp;/g, '&'),
  ])

/** Foreign servers make no smaller copies. */
const smaller = (picture: string) => (picture.startsWith(bucketRoot()) ? sized(picture, 'long') : picture)

/** Nothing stands in these, so that no end follows. */
const single = /^(img|br|hr|col|wbr|input|embed|link|meta|source)$/

/** `rich-text` would leave these out, with all that stands in them. */
const unknown = /^(html|body|main|figure|figcaption|.*:.*)$/

/**
 * Takes the backend's HTML apart into texts and the videos between them, which `rich-text` leaves out. Broken HTML,
 * which would stop it, shows as well as it can.
 */
export function htmlParts(html: string) {
  const parts: HtmlPart[] = []
  /** Where the next piece goes: the outermost element first. */
  let path: HtmlElement[] = [{ name: 'div', attrs: {}, children: [] }]
  const put = (node: HtmlNode) => path[path.length - 1].children.push(node)

  function putVideo(text: string) {
    const attributes = attributesIn(text)
    const first = (wanted: string) => attributes.find(([name]) => name === wanted)?.[1]
    const video = webAddress(first('src'))
    if (!video) return
    parts.push({ nodes: [path[0]] }, { video, cover: webAddress(first('poster')) })
    // The elements around the video go on behind it.
    const [outermost, ...inner] = path.map((element) => ({ ...element, children: [] }))
    path = [outermost]
    for (const element of inner) {
      put(element)
      path.push(element)
    }
  }

  for (const [text, video, end, tag = '', attributes] of html.replace(unseen, '').matchAll(piece)) {
    const name = tag.toLowerCase().replace(unknown, 'div')
    if (video !== undefined) putVideo(video)
    else if (!name) put({ type: 'text', text })
    else if (end) {
      const depth = path.map((element) => element.name).lastIndexOf(name)
      if (depth > 0) path = path.slice(0, depth)
    } else {
      const attrs: Record<string, string> = Object.fromEntries(attributesIn(attributes))
      if (name === 'img' && attrs.src) attrs.src = smaller(attrs.src)
      const element = { name, attrs, children: [] }
      put(element)
      if (!single.test(name)) path.push(element)
    }
  }
  return [...parts, { nodes: [path[0]] }]
}

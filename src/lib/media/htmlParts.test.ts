/*
 * Checks how `htmlParts` cuts HTML into pieces of rich text and the videos between them. `drawn`
 * writes the node trees back as HTML, so that each case can set its input beside the expected
 * parts.
 */
import { expect, test, vi } from 'vitest'
import { htmlParts } from './htmlParts'
import { pictureSizes } from './sized'

vi.mock('@/app/config', () => ({ bucketRoot: () => 'https://own.example/' }))

/** The parts as plain HTML, as they are drawn. */
const drawn = (html: string) => {
  type Node = { name?: string; attrs?: object; children?: Node[]; text?: string }
  // A node without a name is text. Attributes are written without quotes, so the expected strings
  // have none either.
  const written = ({ name, attrs = {}, children = [], text = '' }: Node): string =>
    name
      ? `<${[name, ...Object.entries(attrs).map(([key, value]) => `${key}=${value}`)].join(' ')}>${children.map(written).join('')}</${name}>`
      : text
  // The first node of a text part only wraps the rest, so its children alone are written.
  return htmlParts(html).map((part) =>
    'video' in part ? part : ((part.nodes[0] as Node).children ?? []).map(written).join(''),
  )
}
const video = 'https://a.example/v.mp4'

// A video within a paragraph closes it and opens it again behind, with the same attributes. Text
// parts surround each video even when empty, hence the `''` entries. A video with a `javascript:`
// address makes no part at all.
test.each([
  ['<p>一<b>二</p>三', ['<p>一<b>二</b></p>三']],
  [
    `<p style="color:red">前<video poster="https://a.example/c.jpg"><source src="${video}"><source src="b">旧</video>后</p>完`,
    ['<p style=color:red>前</p>', { video, cover: 'https://a.example/c.jpg' }, '<p style=color:red>后</p>完'],
  ],
  ['<video src="javascript:alert(1)"></video>1 < 2', ['1 < 2']],
  ['<P>a</p><!-- <p>b --><script>if (a<b) c()</script><style>p{}', ['<p>a</p>']],
  [
    '<figure><img src="https://a.example/?a=1&amp;b=2"alt=\'x>\'><o:p>字</o:p></figure>',
    ['<div><img src=https://a.example/?a=1&b=2 alt=x>></img><div>字</div></div>'],
  ],
  [`<video src="${video}"/>中<video src="${video}"></video>`, ['', { video }, '中', { video }, '']],
  ['<img src="https://own.example/a.jpg">', [`<img src=https://own.example/a.jpg?${pictureSizes.long}></img>`]],
  ['', ['']],
])('%s', (html, parts) => {
  expect(drawn(html)).toEqual(parts)
})

/*
 * Checks that typed descriptions survive the conversion to HTML and back, that markup in them is
 * escaped, and that foreign HTML is reduced to texts and picture marks.
 */
import { expect, test } from 'vitest'
import { detailHtml, detailText } from './detailText'

const picture = 'https://a.example/1.jpg?w=1&h=2'

// Each row holds the typed text and the text expected after an edit; undefined makes the default
// apply, so the text must come back unchanged.
test.each([
  ['好茶\n\n\n  5 < 6 && "7" > 6 &lt; <b>粗</b>\n\n', undefined],
  [`前![](${picture}) 后\n`, `前\n![](${picture})\n 后\n`],
  // As three that are picked together.
  [`![](${picture}) ![](${picture}) ![](${picture}) `, `![](${picture})\n`.repeat(3)],
  ['![](javascript:alert(1)) ![](bucket/x.jpg)\n', undefined],
  ['', undefined],
])('edited again and again, a description neither grows nor loses anything: %j', (typed, shown = typed) => {
  let text = typed
  for (let edit = 0; edit < 3; edit++) {
    text = detailText(detailHtml(text))
    expect(text).toBe(shown)
  }
})

test('pictures of the web alone become pictures, and nothing that was typed becomes markup', () => {
  expect(detailHtml(`<i>\n![](${picture})![](data:x)`)).toBe(
    '<p>&lt;i&gt;</p><img src="https://a.example/1.jpg?w=1&amp;h=2"><p>![](data:x)</p>',
  )
  expect(detailHtml('')).toBe(' ')
})

// The closing bracket in the address becomes %29, since a picture mark ends at the first one.
test('HTML from elsewhere keeps its texts and pictures', () => {
  const html = '<div><p>一</p><img src="https://a.example/(1).jpg" alt="x"><p class="x">二</p></div>'
  expect(detailText(detailHtml(detailText(html)))).toBe('一\n![](https://a.example/(1%29.jpg)\n二\n')
})

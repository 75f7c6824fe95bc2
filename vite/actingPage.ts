import type { Plugin } from 'vite'

interface Node {
  type: string
  start: number
  end: number
}

function awaitsIn(node: unknown): Node[] {
  if (typeof node !== 'object' || node === null) return []
  const below = Object.values(node).flatMap(awaitsIn)
  return (node as Node).type === 'AwaitExpression' ? [node as Node, ...below] : below
}

/**
 * What runs after an `await` no longer shows which page it belongs to, and that page may have been left: here each one
 * gets to remember it (src/app/actingPage.ts). Uploads and chats go on without their page.
 */
export const actingPage: Plugin = {
  name: 'orlimo:acting-page',
  enforce: 'post',
  transform(code, id) {
    if (
      !/\/src\/(pages|components|composables|lib\/(?!album|chat|media\/cos)\w+\/)(?!.*\.test\.)/.test(id) ||
      !/\bawait\b/.test(code)
    )
      return
    const additions = awaitsIn(this.parse(code)).flatMap(({ start, end }): [number, string][] => [
      [start, '('],
      [start + 'await'.length, ' keepPage('],
      [end, '))()'],
    ])
    if (!additions.length) return
    const places = additions.sort(([a], [b]) => a - b)
    const parts = places.map(([place, text], index) => code.slice(places[index - 1]?.[0] ?? 0, place) + text)
    const rest = code.slice(places.at(-1)![0])
    return { code: `import { keepPage } from '@/app/actingPage'\n${parts.join('')}${rest}`, map: null }
  },
}

import type { Plugin } from 'vite'

interface Node {
  type: string
  start: number
  end: number
  callee?: { name?: string; property?: { name?: string } }
  arguments?: Node[]
}

/** Calls that keep a function for later. One that ends by a callback under another name is awaited: `new Promise(…)`. */
const keepsActs = /^(then|catch|finally|watch\w*|hear|on([A-Z]\w*)?|set[A-Z]\w*)$/
const isNoAct = /Literal|Object|Array|Spread|Sequence/

/** A text and its place. */
type Addition = [place: number, text: string]

/** Of two that begin or end together, the outer one's stand outside. */
function additionsTo(node: Node | null, acts: Node[] = []): Addition[] {
  if (typeof node !== 'object' || node === null) return []
  const { type, start, end, callee } = node
  const isAwait = type === 'AwaitExpression'
  const isAct = acts.includes(node) && !isNoAct.test(type)
  const keeps = type === 'CallExpression' && keepsActs.test(callee!.name ?? callee!.property?.name ?? '')
  // The arguments are a part of their own, whose parts they are.
  const actsWithin = keeps ? node.arguments! : Array.isArray(node) ? acts : []
  const within = Object.values(node).flatMap((part) => additionsTo(part, actsWithin))
  if (!isAwait && !isAct) return within
  return [
    [start, (isAct ? '_asThisPage(' : '') + (isAwait ? '(' : '')],
    [start + 'await'.length, isAwait ? ' _keepPage(' : ''],
    ...within,
    [end, (isAwait ? '))()' : '') + (isAct ? ')' : '')],
  ]
}

/**
 * What runs later no longer shows which page it belongs to, and that page may have been left: here it gets to remember
 * it (src/app/actingPage.ts). Uploads and chats go on without their page.
 */
export const actingPage: Plugin = {
  name: 'orlimo:acting-page',
  enforce: 'post',
  transform(code, id) {
    if (!/\/src\/(pages|components|composables|lib\/(?!album|chat|media\/cos)\w+\/)(?!.*\.test\.)/.test(id)) return
    const additions = additionsTo(this.parse(code) as unknown as Node).sort(([a], [b]) => a - b)
    if (!additions.length) return
    const parts = additions.map(([place, text], index) => code.slice(additions[index - 1]?.[0] ?? 0, place) + text)
    const rest = code.slice(additions.at(-1)![0])
    // On the first line: errors stand where they arise.
    const remembers = "import { asThisPage as _asThisPage, keepPage as _keepPage } from '@/app/actingPage';"
    return { code: remembers + parts.join('') + rest, map: null }
  },
}

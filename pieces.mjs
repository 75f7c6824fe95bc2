import { readdirSync, readFileSync } from 'node:fs'
import { basename } from 'node:path'

/** `npm run pieces -- countdown` finds whatever stands already, by its name and the first sentence above it. */

const files = ['src', 'backend'].flatMap((room) =>
  readdirSync(room, { recursive: true }).map((path) => `${room}/${path}`),
)
const unshared = /\/(pages|tryouts|worlds)\/|\.(test|calls|phone)\.|-service\.ts$/
const shared = files.filter((file) => /\.(ts|vue)$/.test(file) && !unshared.test(file))

const comment = String.raw`(?:/\*\*((?:(?!\*/)[^])*)\*/\s*)`
const component = new RegExp(`^${comment}|^<!--([^]*?)-->`, 'm')
const exported = new RegExp(String.raw`^${comment}?export (?:async )?(?:function|const|class) (\w+)`, 'gm')

const sentence = (text = '') => /.*?([.?](?=\s|$)|$)/.exec(text.replace(/\s*\n \*\s?/g, ' ').trim())[0]

function piecesOf(file) {
  const text = readFileSync(file, 'utf8')
  if (!file.endsWith('.vue'))
    return [...new Map(Array.from(text.matchAll(exported), ([, said, name]) => [name, said]).reverse())].reverse()
  const [, said, aloft] = component.exec(text) ?? []
  return [[`<${basename(file, '.vue')}>`, said ?? aloft]]
}

const words = process.argv.slice(2).map((word) => word.toLowerCase())
const found = shared.flatMap((file) =>
  piecesOf(file)
    .map(([name, said]) => `${name}${said ? `: ${sentence(said)}` : ''} (${file})`)
    .filter((line) => words.every((word) => line.toLowerCase().includes(word))),
)
/** What is called so comes before what only speaks of it. */
const isNamed = (line) => words.some((word) => line.split(/[ :]/)[0].toLowerCase().includes(word))
console.log([...found.filter(isNamed), ...found.filter((line) => !isNamed(line))].join('\n'))

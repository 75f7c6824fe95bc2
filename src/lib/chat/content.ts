import type { ChatContent, ChatGoods, ChatSegment } from '@/api/records/chat'
import { decoded, parsed } from '@/lib/outside'
import { wordsOf } from './words'

/** A message as the chat service carries it. */
export const serviceText = ({ type, txt, duration }: ChatContent) =>
  JSON.stringify({ type, txt, duration, isPlaying: false })

/** The same as the backend keeps it. */
export const backendCopy = ({ type, txt, duration }: ChatContent) =>
  encodeURI(JSON.stringify({ type, txt, ...(type > 1 && { duration }), ...(type === 4 && { isPlaying: false }) }))

const rich = (segments: ChatSegment[]) => encodeURI(JSON.stringify(segments))

/** A chat message of text and emoji. */
export const textContent = (text: string): ChatContent => ({ type: 0, txt: rich(wordsOf(text)) })
/** A chat message that shows goods. */
export const goodsContent = (msg: ChatGoods): ChatContent => ({
  type: 0,
  txt: rich([{ type: 'goods', msg }]),
  duration: 0,
})

/** What a message says; nothing where a peer has sent something odd. */
export function readContent(text: string) {
  const content = parsed<ChatContent>(text)
  if (typeof content?.txt !== 'string') return
  if (content.type !== 0) return { content, segments: [] }
  const segments = parsed<ChatSegment[]>(decoded(content.txt))
  return Array.isArray(segments) && segments.every(isSegment) ? { content, segments } : undefined
}

const isSegment = (segment?: ChatSegment) =>
  segment?.type === 'goods' ? Boolean(segment.msg) && typeof segment.msg === 'object' : Boolean(segment?.type)

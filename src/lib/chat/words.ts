import { bucketRoot } from '@/app/config'

/** A run of a chat text: words, or the name of an emoji's picture. */
export interface ChatWord {
  type: 'text' | 'img'
  msg: string
}

/** In a text an emoji is its number, as ":[12]". */
const token = /(:\[\d*\])/

/** A typed text in pieces, its emoji apart. */
export const wordsOf = (text: string): ChatWord[] =>
  text
    .split(token)
    .filter(Boolean)
    .map((msg) => (token.test(msg) ? { type: 'img', msg: `${msg.slice(2, -1)}.gif` } : { type: 'text', msg }))

/** The address of an emoji's picture. */
export const emojiPicture = (name: string) => `${bucketRoot()}emoticon/emoicon/${name}`

/** The emoji that the panel offers. */
export const emoicon = Array.from({ length: 99 }, (_, place) => ({ key: `:[${place + 1}]`, src: `${place + 1}.gif` }))

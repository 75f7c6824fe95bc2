import type { ApiResponse } from '@/api/service'
import { signApi } from '@/lib/sign'

declare global {
  /** What the document has asked already, for the page that a link opens: vite/firstCall.ts. */
  var firstCall: { url: string; timestamp: number; sign: string; answer: Promise<ApiResponse | undefined> } | undefined
}

let drawn: Promise<void> | undefined
/**
 * Until the page that a link opens has been drawn, whatever else it asks for would only hold it up. Where that takes
 * long, or the window is hidden, nobody waits any more.
 */
export const linkedPageDrawn = () => drawn

/** The answer to this call, if the document has asked the same. It counts once: whoever asks again wants to know anew. */
export function firstAnswer(url: string, fields: object) {
  const call = globalThis.firstCall
  if (call?.url !== url) return
  globalThis.firstCall = undefined
  let isSame = false
  signApi(url, { ...fields, timestamp: call.timestamp }, (sign) => (isSame = sign === call.sign))
  if (!isSame) return
  drawn = Promise.race([call.answer.then(nextPaint), later(3000)]).then(() => (drawn = undefined))
  return call.answer
}

const later = (milliseconds = 0) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds))
const nextPaint = () => new Promise((resolve) => requestAnimationFrame(resolve)).then(() => later())

import { parsed } from './outside'

const latest = new Map<string, string>()
const keyFor = (name: string) => `handedOver-${name}`

/**
 * Hands the next page a record that is too large for an address, as goods with 100,000 variants. What this answers
 * goes into the query instead, and the page reads it with `handedOver`.
 */
export function handOver(name: string, record: object) {
  const key = keyFor(name)
  const text = JSON.stringify(record)
  latest.set(key, text)
  try {
    // A reload finds it there, unless it is too large for a browser's storage, too.
    uni.setStorageSync(key, text)
  } catch {
    uni.removeStorageSync(key)
  }
  return key
}

/** The record, which a small one's address may also hold itself. */
export const handedOver = <Value>(text = '') =>
  parsed<Value>(text.startsWith(keyFor('')) ? (latest.get(text) ?? uni.getStorageSync(text)) : text)

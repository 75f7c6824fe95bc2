import { onUnload } from '@dcloudio/uni-app'
import { parsed } from './outside'
import { storage } from './storage'

type Key = `handedOver-${string}`

declare module './storage' {
  interface Stored {
    [record: Key]: string
  }
}

const latest = new Map<Key, string>()

/**
 * Hands the next page a record that is too large for an address, as goods with 100,000 variants. What this answers
 * goes into the query instead, and the page reads it with `handedOver`. The `name` says which record it is, as
 * `goodsInfo-87`: what is written there belongs to that one.
 */
export function handOver(name: string, record: object) {
  const key: Key = `handedOver-${name}`
  const text = JSON.stringify(record)
  latest.set(key, text)
  try {
    // A reload finds it there, unless it is too large for a browser's storage, too.
    storage.set(key, text)
  } catch {
    storage.remove(key)
  }
  return key
}

const isKey = (text: string): text is Key => text.startsWith('handedOver-')

/** The record, in a page's `onLoad`. A small one's address may also hold it itself. */
export function handedOver<Value>(text = '') {
  if (!isKey(text)) return parsed<Value>(text)
  onUnload(() => storage.remove(text))
  return parsed<Value>(latest.get(text) ?? storage.get(text) ?? '')
}

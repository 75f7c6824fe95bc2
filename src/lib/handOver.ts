import { onUnload } from '@dcloudio/uni-app'
import { outlastReload } from '@/platform/reload'
import { parsed } from './outside'

const mark = 'handedOver-'

const records: Record<string, string> = outlastReload('records', () => records) ?? {}

/**
 * Hands the next page a record that is too large for an address, as goods with 100,000 variants. What this answers
 * goes into the query instead, and the page reads it with `handedOver`.
 */
export function handOver(record: object) {
  const name = `${mark}${Date.now()}`
  records[name] = JSON.stringify(record)
  return name
}

/** The record, in a page's `onLoad`. A small one's address may also hold it itself. */
export function handedOver<Value>(text = '') {
  if (!text.startsWith(mark)) return parsed<Value>(text)
  onUnload(() => delete records[text])
  return parsed<Value>(records[text] ?? '')
}

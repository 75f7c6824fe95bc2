import { onUnload } from '@dcloudio/uni-app'
import { goBack } from '@/app/navigation'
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

/** The record, also for pages above the one that it was handed to. A small one's address may hold it itself. */
export const recordIn = <Value>(text = '') => parsed<Value>(text.startsWith(mark) ? (records[text] ?? '') : text)

/** The record, in the `onLoad` of the page that it was handed to, and with which it goes. */
export function handedOver<Value>(text = '') {
  onUnload(() => delete records[text])
  // Whoever goes forward to a page that they have left would begin with nothing.
  if (text.startsWith(mark) && !(text in records)) goBack()
  return recordIn<Value>(text)
}

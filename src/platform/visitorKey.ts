import { lineKey } from '../lib/chat/lineKey'

declare global {
  var visitorKey: string | undefined
}

/**
 * Names whoever is at this phone, for as long as the app is open: the backend tells guests apart by it. The document,
 * which has asked for the first record, is the same visitor (vite/firstCall.ts).
 */
export const visitorKey = () => (globalThis.visitorKey ??= lineKey())

import { agreed, isPassing } from '@/api/accepted'
import type { ApiResponse } from '@/api/service'
import { useMe } from '@/store/me'
import { lineKey } from './chat/lineKey'
import { storage } from './storage'

declare module './storage' {
  interface Stored {
    /** By user and name. */
    unanswered: Record<string, { sent: unknown; time: number }>
  }
}

/** By then everybody has seen what became of it. */
const day = 24 * 3600_000

/**
 * What went out and has no answer yet, under a name of the user's own. The phone keeps it through a reload: whoever
 * sends the same once more doesn't pay or say it twice.
 */
export function unanswered<Sent>(name: string) {
  const key = `${useMe().id} ${name}`
  const all = () =>
    Object.fromEntries(
      Object.entries(storage.get('unanswered') ?? {}).filter(([, { time }]) => time > Date.now() - day),
    )
  return {
    get: () => all()[key]?.sent as Sent | undefined,
    keep: (sent: Sent) => storage.set('unanswered', { ...all(), [key]: { sent, time: Date.now() } }),
    forget() {
      const { [key]: known, ...others } = all()
      if (known) storage.set('unanswered', others)
    },
  }
}

/**
 * Sends what must arrive once, with a key that stays until an answer has come. Of several texts under one name only the
 * latest keeps its key: a word may be said again.
 */
export async function sendOnce<Data>(name: string, send: (key: string) => Promise<ApiResponse<Data>>, text = '') {
  const open = unanswered<{ key: string; text: string }>(name)
  const last = open.get()
  const key = last?.text === text ? last.key : lineKey()
  open.keep({ key, text })
  const answer = await send(key)
  if (answer.code === 0 || !isPassing(answer)) open.forget()
  return agreed(answer)
}

import { accepted } from '@/api/accepted'
import { circleLuckDraw } from '@/api/circle-service'
import type { LuckDrawWinner } from '@/api/records/circleMessage'
import { storage } from '@/lib/storage'

declare module '@/lib/storage' {
  interface Stored {
    /** The latest draws, by what started them. */
    luckDraws: Record<string, LuckDrawWinner[]>
  }
}

const keep = (press: string, winners: LuckDrawWinner[]) => {
  const others = Object.entries(storage.get('luckDraws') ?? {}).filter(([key]) => key !== press)
  storage.set('luckDraws', Object.fromEntries([...others.slice(-9), [press, winners]]))
}

/**
 * Draws, and answers the same winners whenever the page is loaded again. One that was left before they came finds
 * nobody: they stand in the chat room.
 */
export async function drawOnce(fields: Parameters<typeof circleLuckDraw>[0], press: string) {
  const known = storage.get('luckDraws')?.[press]
  if (known) return known
  keep(press, [])
  const winners = await accepted(circleLuckDraw(fields))
  keep(press, winners)
  return winners
}

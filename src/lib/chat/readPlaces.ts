/*
 * Keeps the furthest message read in each talk and reports it twice, first over the chat
 * connection and then to the backend. A failed report leaves its entry in the map for the next
 * attempt.
 */
import { accepted } from '@/api/accepted'
import { setUserMessageRead } from '@/api/user-service'
import { tell } from '@/app/events'
import { oneAtATime } from '@/lib/oneAtATime'
import type { ChatClient } from './client'

/** Reports how far the user has read each talk. Without a connection it waits for the next one. */
export function createReadPlaces(chat: ChatClient) {
  const unreported = new Map<number, number>()

  const report = oneAtATime(async () => {
    for (const [peerId, upTo] of unreported) {
      await chat.ask('read', { conversationID: `C2C${peerId}`, upTo })
      await accepted(setUserMessageRead({ objUserId: peerId, messageId: upTo }))
      // If 12 has replaced 10 during the two requests, only 10 is reported, so the entry must
      // stay.
      if (unreported.get(peerId) === upTo) unreported.delete(peerId)
      tell('messageListRefresh')
    }
  })
  const tryReport = () => report().catch(() => {})
  chat.onReady(tryReport)

  return (peerId: number, upTo: number) => {
    if (upTo <= (unreported.get(peerId) ?? 0)) return
    unreported.set(peerId, upTo)
    tryReport()
  }
}

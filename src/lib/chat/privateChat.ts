import { effectScope, watch } from 'vue'
import { accepted } from '@/api/accepted'
import { getTencentImUserSig } from '@/api/push-service'
import { useMe } from '@/store/me'
import { chatClient } from './client'
import { createOutbox } from './outbox'
import { createReadPlaces } from './readPlaces'

let current: ReturnType<typeof open> | undefined

function open(userId = 0) {
  const chat = chatClient(async () => (userId ? { userId, userSig: await accepted(getTencentImUserSig()) } : undefined))
  return { ...chat, outbox: createOutbox(userId, chat), markRead: createReadPlaces(chat) }
}

/** The one connection for a user's private messages. It ends with the login. */
export function privateChat() {
  if (current) return current
  const me = useMe()
  const chat = (current = open(me.id))
  const scope = effectScope(true)
  scope.run(() =>
    watch(
      () => me.id,
      () => {
        chat.outbox.close()
        chat.close()
        current = undefined
        scope.stop()
      },
      // Whoever else hears of the new login at once gets a connection of its own.
      { flush: 'sync' },
    ),
  )
  return current
}

import { effectScope, watch } from 'vue'
import { accepted } from '@/api/accepted'
import { getTencentImUserSig } from '@/api/push-service'
import { useMe } from '@/store/me'
import { chatClient, type ChatClient } from './client'

let client: ChatClient | undefined

/** The one connection for a user's private messages. It ends with the login. */
export function privateChat() {
  if (client) return client
  const me = useMe()
  const userId = me.id
  client = chatClient(async () => (userId ? { userId, userSig: await accepted(getTencentImUserSig()) } : undefined))
  const scope = effectScope(true)
  scope.run(() =>
    watch(
      () => me.id,
      () => {
        client?.close()
        client = undefined
        scope.stop()
      },
      // Whoever else hears of the new login at once gets a connection of its own.
      { flush: 'sync' },
    ),
  )
  return client
}

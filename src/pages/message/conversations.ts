import { computed, onScopeDispose, ref, watch } from 'vue'
import { quietly } from '@/api/accepted'
import type { Conversation } from '@/api/records/chat'
import { getImUserInfo, getImUserList, setUserMessageRead } from '@/api/user-service'
import { hear } from '@/app/events'
import { privateChat } from '@/lib/chat/privateChat'
import { useMe } from '@/store/me'

/**
 * Somebody's conversations, the latest first. The backend's list stands until the chat service is ready; from then on
 * theirs counts, and it is asked again whenever something has happened.
 */
export function useConversations() {
  const me = useMe()
  const rows = ref<Conversation[]>([])
  const unread = computed(() => rows.value.reduce((sum, { unreadCount }) => sum + unreadCount, 0))
  let stops: (() => void)[] = []
  let latest = 0

  async function load() {
    const turn = ++latest
    try {
      const conversations = await privateChat().ask<Omit<Conversation, 'name' | 'face'>[]>('conversations')
      const userIds = conversations.map(({ userId }) => userId).join(',')
      const people = (userIds && (await quietly(getImUserInfo({ userIds })))) || []
      if (turn !== latest || people.length < Number(Boolean(userIds))) return
      rows.value = conversations.flatMap((conversation) => {
        const person = people.find(({ userId }) => userId === conversation.userId)
        return person ? { ...person, ...conversation } : []
      })
    } catch {
      // The service tells when it is ready again.
    }
  }

  function stop() {
    stops.forEach((end) => end())
    stops = []
  }

  /** The page can outlive a login: it starts anew for the phone's next user. */
  watch(
    () => me.id,
    async (userId) => {
      stop()
      rows.value = []
      const turn = ++latest
      if (!userId) return
      const chat = privateChat()
      stops = [chat.onReady(load), chat.onMessage(load)]
      const known = await quietly(getImUserList({ toPage: 1 }))
      if (known && turn === latest) rows.value = known
    },
    { immediate: true },
  )
  onScopeDispose(stop)
  hear('messageListRefresh', load)

  async function remove({ conversationID, userId }: Conversation) {
    await privateChat().ask('delete', { conversationID })
    rows.value = rows.value.filter((row) => row.userId !== userId)
    load()
    await setUserMessageRead({ objUserId: userId }).catch(() => {})
  }

  return { rows, unread, remove }
}

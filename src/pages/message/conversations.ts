import { computed, onScopeDispose, reactive, ref, watch } from 'vue'
import { quietly } from '@/api/accepted'
import type { Conversation } from '@/api/records/chat'
import { getImUserInfo, getImUserList, setUserMessageRead } from '@/api/user-service'
import { hear } from '@/app/events'
import { need } from '@/composables/useAction'
import type { List } from '@/composables/useList'
import { privateChat } from '@/lib/chat/privateChat'
import { oneAtATime } from '@/lib/oneAtATime'
import { useMe } from '@/store/me'

/**
 * Somebody's conversations, the latest first. The backend's list stands until the chat service is ready; from then on
 * theirs counts, and it is asked again whenever something has happened.
 */
export function useConversations() {
  const me = useMe()
  const rows = ref<Conversation[]>([])
  /** Until somebody has told the conversations, nobody knows that there are none. */
  const state = ref<List['state']>('loading')
  const unread = computed(() => rows.value.reduce((sum, { unreadCount }) => sum + unreadCount, 0))
  let stops: (() => void)[] = []
  let isFromService = false

  /** On a slow line a load outlasts the next message: it is finished first. */
  const load = oneAtATime(async () => {
    const userId = me.id
    if (!userId) return
    try {
      const conversations = await privateChat().ask<Omit<Conversation, 'name' | 'face'>[]>('conversations')
      const userIds = conversations.map(({ userId }) => userId).join(',')
      const people = (userIds && (await quietly(getImUserInfo({ userIds })))) || []
      if (!me.is(userId) || people.length < Number(Boolean(userIds))) return
      isFromService = true
      state.value = 'ended'
      const known = new Map(people.map((person) => [person.userId, person]))
      rows.value = conversations.flatMap((conversation) => {
        const person = known.get(conversation.userId)
        return person ? { ...person, ...conversation } : []
      })
    } catch {
      // The service tells when it is ready again.
    }
  })

  async function loadKnown() {
    const userId = me.id
    state.value = 'loading'
    const known = await quietly(getImUserList({ toPage: 1 }))
    if (isFromService || me.id !== userId) return
    state.value = known ? 'ended' : 'failed'
    if (known) rows.value = known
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
      isFromService = false
      if (!userId) return void (state.value = 'ended')
      const chat = privateChat()
      stops = [chat.onReady(load), chat.on('message', load), chat.on('conversations', load)]
      await loadKnown()
    },
    { immediate: true },
  )
  onScopeDispose(stop)
  hear('messageListRefresh', load)

  /** Nothing that has come in since is lost. */
  async function remove({ conversationID, userId, messageId }: Conversation) {
    need(messageId, '网络超时')
    await privateChat().ask('delete', { conversationID, upTo: messageId })
    rows.value = rows.value.filter((row) => row.userId !== userId)
    load()
    await setUserMessageRead({ objUserId: userId, messageId }).catch(() => {})
  }

  const isEmpty = computed(() => state.value === 'ended' && !rows.value.length)
  const footer = reactive({ state, isEmpty, failure: '网络超时', retry: loadKnown })
  return { rows, footer, unread, remove }
}

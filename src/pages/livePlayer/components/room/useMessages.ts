import { onUnmounted, reactive, ref, shallowRef } from 'vue'
import { accepted } from '@/api/accepted'
import { getTencentImUserSig } from '@/api/push-service'
import { Signal, type LiveChatLine, type RoomMessage, type SignalContents } from '@/api/records/liveRoom'
import type { Id } from '@/api/records/user'
import type { ChatClient } from '@/lib/chat/client'
import { lineKey } from '@/lib/chat/lineKey'
import { untilLoaded } from '@/lib/loadLater'
import { showTipsModel } from '@/lib/tips'
import { visitorKey } from '@/platform/visitorKey'
import { useMe } from '@/store/me'
import { heard } from './heard'

/** What a room does about each signal. After a lost connection it hears again how things stand. */
export type SignalHandlers = { [Type in Signal]?: (signal: SignalContents[Type]) => void }

const mostLines = 100

/**
 * What is said in a live, and what the backend tells its room; both rooms have this. `join` begins it, and it ends with
 * the page. Guests listen. The anchor's own lines stand at once, whatever becomes of them.
 */
export function useMessages(handlers: SignalHandlers, isAnchor = false) {
  const me = useMe()
  /** The newest first; each has a number of its own, by which the page knows it again. */
  const lines = shallowRef<(LiveChatLine & { number: number })[]>([])
  const isReady = ref(false)
  const arrivals = new Set<string>()
  let groupId: Id
  let chat: ChatClient | undefined
  let count = 0
  let isGone = false

  function show(line: Omit<LiveChatLine, 'random'>) {
    const random = Math.ceil(Math.random() * 1000)
    lines.value = [{ random, ...line, number: ++count }, ...lines.value].slice(0, mostLines)
  }

  const hears: SignalHandlers = {
    ...handlers,
    [Signal.arrival]({ message: { userId, userName, identification } }) {
      if (arrivals.has(identification) || me.is(userId)) return
      arrivals.add(identification)
      show({ id: userId, face: '', name: '', content: userName + (isAnchor ? '来了' : ' 来了'), type: 1 })
    },
  }

  function receive(message: RoomMessage) {
    if ('line' in message) return show(message.line)
    const signal = heard(message.signal)
    const handler = hears[signal.type] as ((signal: object) => void) | undefined
    handler?.(signal)
  }

  /** `arrival`: the own one, which is no news here. */
  async function join(liveId: Id, arrival = '') {
    arrivals.add(arrival)
    groupId = liveId
    chat?.close()
    isReady.value = false
    // The picture comes first.
    const { chatClient } = await untilLoaded(
      () => import('@/lib/chat/client'),
      () => !isGone,
    )
    if (isGone) return
    const userId = me.id
    const signature = userId ? async () => ({ userId, userSig: await accepted(getTencentImUserSig()) }) : undefined
    const opened = (chat = chatClient(signature))
    opened.on('group', ({ messages }) => messages.forEach(receive))
    opened.onReady(() => void enter())
  }

  const enter = () =>
    chat!.ask('join', { groupId, key: visitorKey() }).then(
      () => (isReady.value = true),
      () => {}, // The client tries again with its next connection.
    )

  /** The text that was sent last, and its key: should its answer be lost, it is sent again as the same line. */
  let sent = { text: '', key: '' }

  /** Whether the line has arrived. */
  async function say(text: string) {
    if (isAnchor) showOwn(text)
    else if (!isReady.value) {
      showTipsModel('正在初始化聊天，请稍等')
      return false
    }
    if (sent.text !== text) sent = { text, key: lineKey() }
    try {
      await chat!.ask('say', { groupId, ...sent })
    } catch (failure) {
      const { code } = failure as { code?: number }
      // It has lost the room, or the login.
      if (code === 2100) void enter()
      if (code === 2999) void join(groupId)
      if (!isAnchor) showTipsModel('发送消息失败,新稍后重试')
      return false
    }
    sent = { text: '', key: '' }
    if (!isAnchor) showOwn(text)
    return true
  }

  function showOwn(content: string) {
    const { id, face, name } = me.user!
    show({ id, face, name, content, type: 2 })
  }

  onUnmounted(() => {
    isGone = true
    chat?.close()
  })
  return reactive({ lines, isReady, join, show, say })
}

export type Messages = ReturnType<typeof useMessages>

import { ref, type Ref } from 'vue'
import { accepted } from '@/api/accepted'
import type { ChatContent } from '@/api/records/chat'
import type { Id } from '@/api/records/user'
import { saveImMessageReply, setUserMessageRead } from '@/api/user-service'
import { tell } from '@/app/events'
import { backendCopy, serviceText } from '@/lib/chat/content'
import type { ServiceMessage } from '@/lib/chat/client'
import { privateChat } from '@/lib/chat/privateChat'
import { useMe } from '@/store/me'

export interface Line {
  key: string
  /** As the service knows it; absent until it has arrived there. */
  id?: number
  /** Its place in the talk: its id, or just after the newest one that was there when it was written. */
  place: number
  from: number
  text: string
  /** In seconds. */
  time: number
  /** The other one never got it; a tap sends it again. */
  isFailed?: boolean
}

interface Page {
  messageList: ServiceMessage[]
  nextReqMessageID: Id
  isCompleted: boolean
}

/** By user and peer: what is still on its way, or has failed, is there again when the room is opened the next time. */
const talks: Record<string, Ref<Line[]>> = {}
let count = 0

/** The lines of a talk with one person, the newest first. History and what comes in merge into them by their ids. */
export function useRoomLines(peerId: () => number) {
  const me = useMe()
  const chat = privateChat()
  const lines = (talks[`${me.id} ${peerId()}`] ??= ref([]))
  lines.value = lines.value.filter(({ id }) => !id)
  const state = ref<'loading' | 'idle' | 'ended'>('loading')
  const conversationID = () => `C2C${peerId()}`

  const lineOf = ({ id, from, text, time }: ServiceMessage): Line => ({
    key: `m${id}`,
    id,
    place: id,
    from,
    text,
    time,
  })

  /** By the service's ids: phones' clocks differ. */
  const put = (all: Line[]) => (lines.value = all.sort((a, b) => b.place - a.place))
  const newestId = () => Math.max(0, ...lines.value.map(({ id = 0 }) => id))

  /** An own line whose answer was lost on the way may have arrived all the same. */
  function adopt(messages: ServiceMessage[]) {
    const ids = new Set(lines.value.map(({ id }) => id))
    for (const { id, from, text, time } of messages) {
      if (ids.has(id)) continue
      // The same words may also have been said before.
      const sent = lines.value.find((line) => !line.id && line.from === from && line.text === text && line.place < id)
      if (sent) Object.assign(sent, { id, place: id, time, isFailed: false })
    }
  }

  function merge(messages: ServiceMessage[]) {
    adopt(messages)
    const known = new Set(lines.value.map(({ id }) => id))
    put([...messages.filter(({ id }) => !known.has(id)).map(lineOf), ...lines.value])
  }

  const fetch = (nextReqMessageID: Id = '') =>
    chat.ask<Page>('messages', { conversationID: conversationID(), nextReqMessageID })

  /** The newest message before the silence, as long as what has been missed since isn't all there. */
  let heardUpTo: number | undefined

  /** After each silence the newest pages come in, back to the lines that are known. */
  async function catchUp() {
    const known = (heardUpTo ??= newestId())
    let next: Id = ''
    try {
      for (;;) {
        const page = await fetch(next)
        merge(page.messageList)
        if (page.isCompleted) state.value = 'ended'
        else if (!known) state.value = 'idle'
        if (!known || page.isCompleted || page.messageList[0].id <= known) break
        next = page.nextReqMessageID
      }
      heardUpTo = undefined
      if (lines.value.length) markRead()
    } catch {
      // The next time that the service is ready it is tried again.
    }
  }

  async function older() {
    const ids = lines.value.flatMap(({ id }) => id ?? [])
    if (state.value !== 'idle' || !ids.length) return
    state.value = 'loading'
    const page = await fetch(Math.min(...ids)).catch(() => undefined)
    if (page) merge(page.messageList)
    state.value = page?.isCompleted ? 'ended' : 'idle'
  }

  function markRead() {
    chat.ask('read', { conversationID: conversationID() }).catch(() => {})
    return setUserMessageRead({ objUserId: peerId() }).then(
      () => tell('messageListRefresh'),
      () => {},
    )
  }

  async function deliver(line: Line) {
    const change = (changes: Partial<Line>) =>
      put(lines.value.map((other) => (other.key === line.key ? { ...other, ...changes } : other)))
    change({ isFailed: false })
    try {
      const { id, time } = await chat.ask<ServiceMessage>('send', { to: String(peerId()), text: line.text })
      change({ id, place: id, time })
    } catch {
      change({ isFailed: true })
    }
    tell('messageListRefresh')
  }

  let last: Promise<unknown> = Promise.resolve()

  /** Messages go out one by one, in the order of the taps. Fails where the backend doesn't take one. */
  function send(content: ChatContent) {
    const sent = last.then(async () => {
      const copy = { receiveUserId: peerId(), messageType: content.type, content: backendCopy(content) }
      await accepted(saveImMessageReply(copy))
      const time = Math.round(Date.now() / 1000)
      const place = newestId() + 0.5
      const line: Line = { key: `own${++count}`, place, from: me.id!, text: serviceText(content), time }
      lines.value = [line, ...lines.value]
      await deliver(line)
    })
    last = sent.catch(() => {})
    return sent
  }

  const stops = [
    chat.onReady(catchUp),
    chat.onMessage((received) => merge(received.filter(({ from }) => from === peerId()))),
  ]
  function leave() {
    stops.forEach((stop) => stop())
    markRead()
  }

  return { lines, state, older, send, deliver, leave }
}

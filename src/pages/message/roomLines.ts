import { ref } from 'vue'
import { accepted } from '@/api/accepted'
import type { ChatContent } from '@/api/records/chat'
import type { Id } from '@/api/records/user'
import { saveImMessageReply, setUserMessageRead } from '@/api/user-service'
import { tell } from '@/app/events'
import { backendCopy, serviceText } from '@/lib/chat/content'
import type { ServiceMessage } from '@/lib/chat/client'
import { privateChat } from '@/lib/chat/privateChat'
import { tellFailure } from '@/lib/tips'
import { useMe } from '@/store/me'

export interface Line {
  key: string
  /** As the service knows it; absent until it has arrived there. */
  id?: number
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

/** The lines of a talk with one person, the newest first. History and what comes in merge into them by their ids. */
export function useRoomLines(peerId: () => number) {
  const me = useMe()
  const chat = privateChat()
  const lines = ref<Line[]>([])
  const state = ref<'idle' | 'loading' | 'ended'>('idle')
  const conversationID = () => `C2C${peerId()}`

  const lineOf = ({ id, from, text, time }: ServiceMessage): Line => ({ key: `m${id}`, id, from, text, time })

  /** An own line whose answer was lost on the way may have arrived all the same. */
  function adopt(messages: ServiceMessage[]) {
    const ids = new Set(lines.value.map(({ id }) => id))
    for (const { id, from, text } of messages) {
      const sent = !ids.has(id) && lines.value.find((line) => !line.id && line.from === from && line.text === text)
      if (sent) Object.assign(sent, { id, isFailed: false })
    }
  }

  function merge(messages: ServiceMessage[]) {
    adopt(messages)
    const known = new Set(lines.value.map(({ id }) => id))
    const added = messages.filter(({ id }) => !known.has(id)).map(lineOf)
    // What hasn't arrived anywhere yet stays where it was written.
    lines.value = [...added, ...lines.value].sort((a, b) => b.time - a.time || (b.id ?? Infinity) - (a.id ?? Infinity))
    return added.length
  }

  const fetch = (nextReqMessageID: Id = '') =>
    chat.ask<Page>('messages', { conversationID: conversationID(), nextReqMessageID })

  /** After each silence the newest pages come in, back to the lines that are known. */
  async function catchUp() {
    const isFirst = !lines.value.some(({ id }) => id)
    let next: Id = ''
    try {
      for (;;) {
        const page = await fetch(next)
        const added = merge(page.messageList)
        if (page.isCompleted && (isFirst || added)) state.value = 'ended'
        if (isFirst || page.isCompleted || added < page.messageList.length) break
        next = page.nextReqMessageID
      }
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
      (lines.value = lines.value.map((other) => (other.key === line.key ? { ...other, ...changes } : other)))
    change({ isFailed: false })
    try {
      const { id } = await chat.ask<ServiceMessage>('send', { to: String(peerId()), text: line.text })
      change({ id })
    } catch {
      change({ isFailed: true })
    }
    tell('messageListRefresh')
  }

  let last: Promise<unknown> = Promise.resolve()
  let count = 0

  /** Messages go out one by one, in the order of the taps. False: the backend wouldn't have it, and the user knows. */
  function send(content: ChatContent) {
    const sent = last.then(async () => {
      try {
        const copy = { receiveUserId: peerId(), messageType: content.type, content: backendCopy(content) }
        await accepted(saveImMessageReply(copy))
      } catch (failure) {
        tellFailure(failure)
        return false
      }
      const time = Math.round(Date.now() / 1000)
      const line: Line = { key: `own${++count}`, from: me.id!, text: serviceText(content), time }
      lines.value = [line, ...lines.value]
      await deliver(line)
      return true
    })
    last = sent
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

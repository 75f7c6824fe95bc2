import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import type { ChatContent } from '@/api/records/chat'
import type { Id } from '@/api/records/user'
import type { ServiceMessage } from '@/lib/chat/client'
import { serviceText } from '@/lib/chat/content'
import type { UnsentLine } from '@/lib/chat/outbox'
import { privateChat } from '@/lib/chat/privateChat'

export interface Line {
  key: string
  /** The service's id, or just after the newest one that was there when it was written. */
  place: number
  from: number
  text: string
  /** In seconds. */
  time: number
  /** It hasn't arrived yet. */
  unsent?: UnsentLine
}

interface Page {
  messageList: ServiceMessage[]
  nextReqMessageID: Id
  isCompleted: boolean
}

const arrived = ({ id, key = `m${id}`, from, text, time }: ServiceMessage): Line => ({
  key,
  place: id,
  from,
  text,
  time,
})

const waiting = (unsent: UnsentLine): Line => ({
  key: unsent.key,
  place: unsent.after + 0.5,
  from: unsent.from,
  text: serviceText(unsent.content),
  time: unsent.time,
  unsent,
})

/**
 * The lines of a talk with one person, the newest first: what the service has, and what the phone still has to send.
 * Those that come in while the end of the talk `isSeen` count as read.
 */
export function useRoomLines(peerId: number, isSeen: () => boolean) {
  const chat = privateChat()
  const messages = shallowRef<Line[]>([])
  const state = ref<'loading' | 'idle' | 'ended'>('loading')

  /** By the service's ids: phones' clocks differ. */
  const lines = computed(() => {
    const known = new Set(messages.value.map(({ key }) => key))
    const unsent = chat.outbox.lines().filter(({ to, key }) => to === peerId && !known.has(key))
    return [...unsent.map(waiting).reverse(), ...messages.value].sort((a, b) => b.place - a.place)
  })
  const newest = computed(() => messages.value[0]?.place ?? 0)

  function merge(received: ServiceMessage[]) {
    const known = new Set(messages.value.map(({ place }) => place))
    const added = received.filter(({ id }) => !known.has(id)).map(arrived)
    if (added.length) messages.value = [...added, ...messages.value].sort((a, b) => b.place - a.place)
  }

  const fetch = (nextReqMessageID: Id = '') =>
    chat.ask<Page>('messages', { conversationID: `C2C${peerId}`, nextReqMessageID })

  /** The newest message before the silence, as long as what has been missed since isn't all there. */
  let heardUpTo: number | undefined

  /** After each silence the newest pages come in, back to the lines that are known. */
  async function catchUp() {
    const known = (heardUpTo ??= newest.value)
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
    } catch {
      // The next time that the service is ready it is tried again.
    }
  }

  async function older() {
    if (state.value !== 'idle') return
    state.value = 'loading'
    const page = await fetch(messages.value[messages.value.length - 1].place).catch(() => undefined)
    if (page) merge(page.messageList)
    // As long as the top is in sight, it is asked for again.
    else await new Promise((done) => setTimeout(done, 1000))
    state.value = page?.isCompleted ? 'ended' : 'idle'
  }

  const seen = computed(() => (isSeen() && messages.value.find(({ from }) => from === peerId)?.place) || 0)
  watch(seen, (place) => place && chat.markRead(peerId, place))

  const stops = [
    chat.onReady(catchUp),
    chat.on('message', (received) => merge(received.filter(({ from, to }) => from === peerId || to === peerId))),
  ]
  onScopeDispose(() => stops.forEach((stop) => stop()))

  const send = (content: ChatContent) => chat.outbox.send({ to: peerId, content, after: newest.value })

  return { lines, state, older, send, sendAgain: chat.outbox.sendAgain, drop: chat.outbox.drop }
}

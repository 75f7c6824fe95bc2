import { shallowRef } from 'vue'
import { accepted, isPassing, Refused } from '@/api/accepted'
import type { ChatContent } from '@/api/records/chat'
import { saveImMessageReply } from '@/api/user-service'
import { oneAtATime } from '@/lib/oneAtATime'
import { storage } from '@/lib/storage'
import { tellFailure } from '@/lib/tips'
import type { ChatClient, ServiceMessage } from './client'
import { backendCopy, serviceText } from './content'
import { lineKey } from './lineKey'

/** A line that the chat service hasn't got yet. */
export interface UnsentLine {
  /** Its name from the tap on: however often it is sent, it arrives once at the chat service. */
  key: string
  from: number
  to: number
  content: ChatContent
  /** The newest message that its writer had before it. */
  after: number
  /** In seconds. */
  time: number
  /** The backend has its copy, and would keep another for each further try. */
  isSaved?: boolean
  /** It waits for a tap, all others for a connection. */
  isRefused?: boolean
}

declare module '@/lib/storage' {
  interface Stored {
    unsentLines: UnsentLine[]
  }
}

/** Of all who use this phone, in the order of the taps; it outlives the run. */
const kept = () => storage.get('unsentLines') ?? []
const unsent = shallowRef(kept())

/** Another tab may have kept or sent some since. */
function change(edit: (lines: UnsentLine[]) => UnsentLine[]) {
  unsent.value = edit(kept())
  storage.set('unsentLines', unsent.value)
}

/** The chat service has yet to know the user again. */
const notSignedIn = 2999

/** Sends what somebody writes, one by one, as soon as there is a connection. */
export function createOutbox(userId: number, chat: ChatClient) {
  /** Not computed: that would end with the page on which the chat was opened. */
  const lines = () => unsent.value.filter(({ from }) => from === userId)
  const put = (line: UnsentLine) => change((all) => all.map((other) => (other.key === line.key ? line : other)))
  const drop = ({ key }: UnsentLine) => change((all) => all.filter((other) => other.key !== key))

  const save = ({ key, to, content }: UnsentLine) =>
    accepted(saveImMessageReply({ receiveUserId: to, messageType: content.type, content: backendCopy(content), key }))
  const deliver = ({ key, to, content }: UnsentLine) =>
    chat.ask<ServiceMessage>('send', { to: String(to), key, text: serviceText(content) })

  let isClosed = false
  let attempts = 0
  let nextAttempt: ReturnType<typeof setTimeout>

  /** Six times busy is a no, or one odd line would hold up all others. */
  const isRefusal = (reason: { code?: number }) =>
    Boolean(reason.code) && ((!isPassing(reason) && reason.code !== notSignedIn) || attempts > 5)

  const sendAll = oneAtATime(async () => {
    clearTimeout(nextAttempt)
    for (let line; !isClosed && (line = lines().find(({ isRefused }) => !isRefused)); attempts = 0) {
      try {
        if (!line.isSaved) {
          await save(line)
          put((line = { ...line, isSaved: true }))
        }
        const message = await deliver(line)
        // The same to all pages as if another phone had sent it.
        chat.tell('message', [message])
        drop(line)
      } catch (failure) {
        if (!isRefusal(failure as Refused)) {
          nextAttempt = setTimeout(sendAll, Math.min(30_000, 1000 * 2 ** attempts++))
          return
        }
        put({ ...line, isRefused: true })
        if (failure instanceof Refused) tellFailure(failure)
      }
    }
  })
  const stop = chat.onReady(sendAll)

  function send(line: Pick<UnsentLine, 'to' | 'content' | 'after'>) {
    change((all) => [...all, { ...line, key: lineKey(), from: userId, time: Math.round(Date.now() / 1000) }])
    chat.test()
    sendAll()
  }

  function sendAgain(line: UnsentLine) {
    put({ ...line, isRefused: false })
    sendAll()
  }

  function close() {
    isClosed = true
    stop()
    clearTimeout(nextAttempt)
  }

  return { lines, send, sendAgain, drop, close }
}

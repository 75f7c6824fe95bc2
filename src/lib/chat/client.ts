import { backendOrigin } from '@/app/config'
import type { RoomMessage } from '@/api/records/liveRoom'
import { parsed } from '@/lib/outside'
import { onNetworkChange } from '@/platform/network'

/** A message as the chat service has it. */
export interface ServiceMessage {
  id: number
  from: number
  to: number
  /** The name that its sender's phone gave it. */
  key?: string
  text: string
  /** In seconds. */
  time: number
}

/** What the service tells unasked. */
interface ChatEvents {
  /** Messages for the user, and those from the user's other phones. */
  message: ServiceMessage[]
  /** Another phone of the user has read or deleted a conversation. */
  conversations: void
  /** What has happened in the live that this connection has joined. */
  group: { to: number; messages: RoomMessage[] }
}

interface Answer {
  id?: string
  data?: unknown
  failure?: { code: number; message: string }
  event?: keyof ChatEvents
}

interface Login {
  userId: number
  userSig: string
}

/** How long an answer may take; how soon a ping comes back on a live line; how often it is sent while nobody writes. */
const patience = 10_000
const echo = 3000
const beat = 30_000

/**
 * A connection to the chat service. A phone in a pocket loses it: it comes back by itself, signs in again and tells
 * that it is ready. Without `signature` it only listens.
 */
export function chatClient(signature?: () => Promise<Login | undefined>) {
  const ready = new Set<() => void>()
  const listeners: { [Name in keyof ChatEvents]?: Set<(data: ChatEvents[Name]) => void> } = {}
  const waiting = new Map<string, { resolve(data: never): void; reject(failure: object): void }>()
  let socket: UniApp.SocketTask | undefined
  let isReady = false
  let isClosed = false
  let attempts = 0
  let nextAttempt: ReturnType<typeof setTimeout>
  let count = 0

  function connect() {
    clearTimeout(nextAttempt)
    const opened = uni.connectSocket({
      url: `${backendOrigin().replace('http', 'ws')}/phone/chat`,
      complete: () => {},
    }) as unknown as UniApp.SocketTask
    socket = opened
    // One that was given up may open or close long after its successor.
    const ifCurrent = (act: () => void) => () => void (opened === socket && act())
    opened.onOpen(ifCurrent(() => signIn(opened)))
    opened.onMessage(({ data }) => opened === socket && receive(parsed<Answer>(String(data)) ?? {}))
    opened.onClose(ifCurrent(lost))
    opened.onError(ifCurrent(lost))
    // Where there is no network, nobody refuses a connection either.
    setTimeout(
      ifCurrent(() => isReady || giveUp()),
      patience,
    )
  }

  function lost() {
    socket = undefined
    isReady = false
    waiting.forEach(({ reject }) => reject({ message: '网络超时' }))
    waiting.clear()
    if (!isClosed) nextAttempt = setTimeout(connect, Math.min(10_000, 500 * 2 ** attempts++))
  }

  async function signIn(opened: UniApp.SocketTask) {
    try {
      const login = await signature?.()
      if (opened !== socket) return
      if (signature && !login) return close()
      if (login) await ask('login', login)
    } catch {
      // Whoever has no login any more was signed out by that answer, which has closed the client. All else passes.
      if (opened === socket) giveUp()
      return
    }
    isReady = true
    attempts = 0
    ready.forEach((listener) => listener())
  }

  function receive({ id, data, failure, event }: Answer) {
    if (event) tell(event, data as never)
    const asked = waiting.get(id ?? '')
    waiting.delete(id ?? '')
    if (failure) asked?.reject(failure)
    else asked?.resolve(data as never)
  }

  function ask<Data>(operation: string, fields: object = {}, limit = patience) {
    return new Promise<Data>((resolve, reject) => {
      if (!socket) return reject({ message: '网络超时' })
      const id = String(++count)
      waiting.set(id, { resolve, reject })
      const fail = () => receive({ id, failure: { code: 0, message: '网络超时' } })
      socket.send({ data: JSON.stringify({ ...fields, id, operation }), fail })
      setTimeout(() => waiting.has(id) && giveUp(), limit)
    })
  }

  function giveUp() {
    const dead = socket
    lost()
    dead?.close({})
  }

  /**
   * Takes up a lost line at once, and finds out whether the other one still lives: a phone that has changed its network
   * isn't told. Whatever is asked already will tell.
   */
  function test() {
    if (!socket && !isClosed) connect()
    else if (isReady && !waiting.size) ask('ping', {}, echo).catch(() => {})
  }
  const beats = setInterval(test, beat)
  const stopListening = onNetworkChange(test)
  uni.onAppShow(test)

  function close() {
    isClosed = true
    clearTimeout(nextAttempt)
    clearInterval(beats)
    stopListening()
    uni.offAppShow(test)
    socket?.close({})
  }

  /** Also for what the phone itself knows sooner. */
  function tell<Name extends keyof ChatEvents>(event: Name, data: ChatEvents[Name]) {
    listeners[event]?.forEach((listener) => listener(data))
  }

  /** Both answer how to stop listening. */
  function on<Name extends keyof ChatEvents>(event: Name, listener: (data: ChatEvents[Name]) => void) {
    const own: Set<typeof listener> = (listeners[event] ??= new Set() as never)
    own.add(listener)
    return () => void own.delete(listener)
  }

  /** Now, if it is ready, and each time it gets ready again. */
  function onReady(listener: () => void) {
    if (isReady) listener()
    ready.add(listener)
    return () => void ready.delete(listener)
  }

  connect()
  return { ask, test, tell, on, onReady, close }
}

export type ChatClient = ReturnType<typeof chatClient>

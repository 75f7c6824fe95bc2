import { config } from '@/app/config'
import { parsed } from '@/lib/outside'

/** A message as the chat service has it. */
export interface ServiceMessage {
  id: number
  from: number
  to: number
  text: string
  /** In seconds. */
  time: number
}

interface Answer {
  id?: string
  data?: unknown
  failure?: { code: number; message: string }
  event?: 'message'
}

interface Login {
  userId: number
  userSig: string
}

/** How long an answer may take, and how often the line is tried while nobody writes. */
const patience = 10_000
const beat = 30_000

/**
 * A connection to the chat service. A phone in a pocket loses it: it comes back by itself, signs in again and tells
 * that it is ready. Without `signature` it only listens.
 */
export function chatClient(signature?: () => Promise<Login | undefined>) {
  const ready = new Set<() => void>()
  const messages = new Set<(received: ServiceMessage[]) => void>()
  const waiting = new Map<string, { resolve(data: never): void; reject(failure: object): void }>()
  let socket: UniApp.SocketTask | undefined
  let isReady = false
  let isClosed = false
  let attempts = 0
  let count = 0

  function connect() {
    const origin = /^http[^/]*\/\/[^/]+/.exec(config().url_config)?.[0] ?? ''
    const opened = uni.connectSocket({
      url: `${origin.replace('http', 'ws')}/phone/chat`,
      complete: () => {},
    }) as unknown as UniApp.SocketTask
    socket = opened
    opened.onOpen(signIn)
    opened.onMessage(({ data }) => opened === socket && receive(parsed<Answer>(String(data)) ?? {}))
    // One that was given up may close long after its successor has opened.
    opened.onClose(() => opened === socket && lost())
    opened.onError(() => opened === socket && lost())
  }

  function lost() {
    socket = undefined
    isReady = false
    waiting.forEach(({ reject }) => reject({ message: '网络超时' }))
    waiting.clear()
    if (!isClosed) setTimeout(() => isClosed || connect(), Math.min(10_000, 500 * 2 ** attempts++))
  }

  async function signIn() {
    try {
      const login = await signature?.()
      if (signature && !login) return close()
      if (login) await ask('login', login)
    } catch (failure) {
      // Refused is refused; without an answer it is tried again.
      if (!(failure as Answer['failure'])?.code) socket?.close({})
      return
    }
    isReady = true
    attempts = 0
    ready.forEach((listener) => listener())
  }

  function receive({ id, data, failure, event }: Answer) {
    if (event === 'message') messages.forEach((listener) => listener(data as ServiceMessage[]))
    const asked = waiting.get(id ?? '')
    waiting.delete(id ?? '')
    if (failure) asked?.reject(failure)
    else asked?.resolve(data as never)
  }

  function ask<Data>(operation: string, fields: object = {}) {
    return new Promise<Data>((resolve, reject) => {
      if (!socket) return reject({ message: '网络超时' })
      const id = String(++count)
      waiting.set(id, { resolve, reject })
      const fail = () => receive({ id, failure: { code: 0, message: '网络超时' } })
      socket.send({ data: JSON.stringify({ ...fields, id, operation }), fail })
      setTimeout(() => waiting.has(id) && giveUp(), patience)
    })
  }

  /** A phone that has changed its network isn't told that the old line is dead. */
  function giveUp() {
    const dead = socket
    lost()
    dead?.close({})
  }
  const beats = setInterval(() => isReady && ask('ping').catch(() => {}), beat)

  function close() {
    isClosed = true
    clearInterval(beats)
    socket?.close({})
  }

  /** Answers how to stop listening. */
  const listen =
    <Listener>(listeners: Set<Listener>) =>
    (listener: Listener) => {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    }

  connect()
  return {
    ask,
    onMessage: listen(messages),
    /** Now, if it is ready, and each time it gets ready again. */
    onReady(listener: () => void) {
      if (isReady) listener()
      return listen(ready)(listener)
    },
    close,
  }
}

export type ChatClient = ReturnType<typeof chatClient>

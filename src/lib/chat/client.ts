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
    socket = uni.connectSocket({
      url: `${origin.replace('http', 'ws')}/phone/chat`,
      complete: () => {},
    }) as unknown as UniApp.SocketTask
    socket.onOpen(signIn)
    socket.onMessage(({ data }) => receive(parsed<Answer>(String(data)) ?? {}))
    socket.onClose(lost)
    socket.onError(lost)
  }

  function lost() {
    if (!socket) return
    socket = undefined
    isReady = false
    waiting.forEach(({ reject }) => reject({ message: '网络超时' }))
    waiting.clear()
    if (!isClosed) setTimeout(() => isClosed || connect(), Math.min(10_000, 500 * 2 ** attempts++))
  }

  async function signIn() {
    const login = signature && (await signature().catch(() => undefined))
    if (signature && !login) return socket?.close({})
    try {
      if (login) await ask('login', login)
    } catch {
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
      socket.send({ data: JSON.stringify({ ...fields, id, operation }), fail: () => reject({ message: '网络超时' }) })
    })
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
    close() {
      isClosed = true
      socket?.close({})
    },
  }
}

export type ChatClient = ReturnType<typeof chatClient>

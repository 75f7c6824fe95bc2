import { WebSocket } from 'ws'
import type { Answer } from './handset'

/** The module through which the app's script holds its connections. */
export function sockets() {
  const open = new Map<string, WebSocket>()
  const listeners: Record<string, Answer> = {}
  const hear = (name: string) => (listener: Answer) => void (listeners[name] = listener)
  return {
    onopen: hear('open'),
    onmessage: hear('message'),
    onerror: hear('error'),
    onclose: hear('close'),
    WebSocket({ id, url }: { id: string; url: string }) {
      const socket = new WebSocket(url)
      open.set(id, socket)
      socket.on('open', () => listeners.open({ id }))
      socket.on('message', (data) => listeners.message({ id, data: String(data) }))
      socket.on('error', () => listeners.error({ id }))
      socket.on('close', (code, reason) => listeners.close({ id, code, reason: String(reason) }))
    },
    send: ({ id, data }: { id: string; data: string }) => open.get(id)?.send(data),
    close: ({ id }: { id: string }) => open.get(id)?.close(),
  }
}

import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import type { PushPayload } from '@/api/records/push'
import { bucketAddressFor, isAddressed } from './address'
import { backstage } from './backstage'
import { afterwards } from './changes'
import { devicesOf } from './user-service/sessions'
import { existingUser } from './user-service/users'

/** The phones that listen, by the client id that the push service gave them. */
const phones = new Map<string, { socket: WebSocket; bucket: string }>()
const server = new WebSocketServer({ noServer: true, maxPayload: 1024 })

const chats = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 })
let openChat = (chat: WebSocket, _: IncomingMessage) => chat.close()
/** The chat service takes its connections from here, as `npm start` hands on no other sockets. */
export const onChat = (open: typeof openChat) => void (openChat = open)

/** A phone listens for its notifications. */
export function connectPhone(request: IncomingMessage, socket: Duplex, head: Buffer) {
  // An error that nobody listens for would end the server.
  socket.on('error', () => {})
  const [path, query] = request.url!.split('?')
  if (!path.startsWith('/phone/') || !isAddressed(request)) return void socket.destroy()
  if (path === '/phone/chat') return chats.handleUpgrade(request, socket, head, (chat) => openChat(chat, request))
  server.handleUpgrade(request, socket, head, (phone) => {
    phone.on('error', () => {})
    const client = new URLSearchParams(query).get('client') ?? ''
    phones.set(client, { socket: phone, bucket: bucketAddressFor(request) })
    phone.on('close', () => phones.get(client)?.socket === phone && phones.delete(client))
  })
}

/** Sends a notification to one phone, once the call is through. */
export const push = (clientId: string, payload: PushPayload) =>
  afterwards(() => {
    const { socket, bucket } = phones.get(clientId) ?? {}
    socket?.send(JSON.stringify(payload).replaceAll('bucket://', bucket!))
  })

/** Sends a notification to all phones of a user, once the call is through. */
export const pushToUser = (userId: number, payload: PushPayload) =>
  devicesOf(userId).forEach((device) => push(device, payload))

backstage('push', '推送消息', { phone: '手机号，可不填', payload: '内容 (JSON)' }, ({ phone, payload }) => {
  const message = JSON.parse(payload) as PushPayload
  if (phone) pushToUser(existingUser(phone).id, message)
  else phones.forEach((_, clientId) => push(clientId, message))
})

import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import type { PushPayload } from '@/api/records/push'
import { isAddressed } from './address'
import { backstage } from './backstage'
import { afterwards } from './changes'
import { devicesOf } from './user-service/sessions'
import { userWithPhone } from './user-service/users'

/** The phones that listen, by the client id that the push service gave them. */
const phones = new Map<string, WebSocket>()
const server = new WebSocketServer({ noServer: true, maxPayload: 1024 })

export function connectPhone(request: IncomingMessage, socket: Duplex, head: Buffer) {
  // An error that nobody listens for would end the server.
  socket.on('error', () => {})
  const [path, query] = request.url!.split('?')
  if (!path.startsWith('/phone/') || !isAddressed(request)) return void socket.destroy()
  server.handleUpgrade(request, socket, head, (phone) => {
    phone.on('error', () => {})
    const client = new URLSearchParams(query).get('client') ?? ''
    phones.set(client, phone)
    phone.on('close', () => phones.get(client) === phone && phones.delete(client))
  })
}

export const push = (clientId: string, payload: PushPayload) =>
  afterwards(() => phones.get(clientId)?.send(JSON.stringify(payload)))

export const pushToUser = (userId: number, payload: PushPayload) =>
  devicesOf(userId).forEach((device) => push(device, payload))

backstage('push', '推送消息', { phone: '手机号，可不填', payload: '内容 (JSON)' }, ({ phone, payload }) => {
  const message = JSON.parse(payload) as PushPayload
  if (phone) pushToUser(userWithPhone(phone)!.id, message)
  else phones.forEach((_, clientId) => push(clientId, message))
})

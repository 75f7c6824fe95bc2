import type { PushPayload } from '@/api/records/push'
import { virtualPhone } from './virtualPhone'

export const pushClientId = () => Promise.resolve(virtualPhone.settings.clientId)

export function onPush(receive: (payload: PushPayload) => void) {
  virtualPhone.on('push', receive)
  listenToBackend()
}

export const onPushTap = (open: (payload: PushPayload) => void) => virtualPhone.on('tap', open)

export const notify = (payload: PushPayload) => virtualPhone.did('notification', payload)

export const setBadge = (count: number) => virtualPhone.did('badge', count)

/** The local backend stands in for the push service; a server without one just refuses the connection. */
function listenToBackend() {
  const address = `${location.origin.replace('http', 'ws')}/phone/pushes?client=${virtualPhone.settings.clientId}`
  new WebSocket(address).onmessage = ({ data }) => virtualPhone.emit('push', JSON.parse(data))
}

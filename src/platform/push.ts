import type { PushPayload } from '@/api/records/push'
import { virtualPhone } from './virtualPhone'

/** The name by which notifications find this phone. */
export const pushClientId = () => Promise.resolve(virtualPhone.settings.clientId)

/** Hears notifications that arrive while the app is open. */
export function onPush(receive: (payload: PushPayload) => void) {
  virtualPhone.on('push', receive)
  listenToBackend()
}

/** Hears taps on notifications. */
export const onPushTap = (open: (payload: PushPayload) => void) => virtualPhone.on('tap', open)

/** Shows a notification of the app's own. */
export const notify = (payload: PushPayload) => virtualPhone.did('notification', payload)

/** The number on the app's icon. */
export const setBadge = (count: number) => virtualPhone.did('badge', count)

/** The local backend stands in for the push service; a server without one just refuses the connection. */
function listenToBackend() {
  const address = `${location.origin.replace('http', 'ws')}/phone/pushes?client=${virtualPhone.settings.clientId}`
  new WebSocket(address).onmessage = ({ data }) => virtualPhone.emit('push', JSON.parse(data))
}

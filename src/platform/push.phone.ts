import { parsed } from '@/lib/outside'
import type { PushPayload } from '@/api/records/push'

export const pushClientId = () =>
  new Promise<string>((resolve, reject) =>
    plus.push.getClientInfoAsync(({ clientid }) => resolve(clientid ?? ''), reject),
  )

export const onPush = (receive: (payload: PushPayload) => void) => listen('receive', receive)

export function onPushTap(open: (payload: PushPayload) => void) {
  plus.push.setAutoNotification(true)
  listen('click', open)
}

export const notify = (payload: PushPayload) =>
  plus.push.createMessage(payload.body ?? '', JSON.stringify(payload), { title: payload.title })

export const setBadge = (count: number) => plus.runtime.setBadgeNumber(count)

function listen(event: 'receive' | 'click', listener: (payload: PushPayload) => void) {
  const open = ({ payload }: { payload: PushPayload | string }) => {
    // iOS, and the notifications that the app makes itself, hand the payload over as text.
    const read = typeof payload === 'string' ? parsed<PushPayload>(payload) : payload
    if (read) listener(read)
  }
  // The typings take the message for a text.
  plus.push.addEventListener(event, open as unknown as (message: string) => void)
}

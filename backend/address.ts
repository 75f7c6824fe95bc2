import type { IncomingMessage } from 'node:http'
import { isIP } from 'node:net'
import type { HttpBindings } from '@hono/node-server'
import type { Context } from 'hono'

/** The address that people know, where another server stands in front of this one, as for https. */
const publicAddress = () => (process.env.VITE_PUBLIC_URL ? new URL(process.env.VITE_PUBLIC_URL) : undefined)

function isFromOutside({ headers }: IncomingMessage) {
  const host = publicAddress()?.host
  return Boolean(host) && [headers.host, headers['x-forwarded-host'], headers.origin?.split('//')[1]].includes(host)
}

/** The names that this server goes by. Another website can lead a name of its own here, and must find nothing. */
export function isAddressed({ headers }: IncomingMessage) {
  const name = headers.host?.replace(/:\d+$/, '') ?? ''
  return name === 'localhost' || isIP(name.replace(/^\[(.*)\]$/, '$1')) > 0 || name === publicAddress()?.hostname
}

/** Whoever asks sits at this very machine. */
export const isFromHere = (request: IncomingMessage) =>
  request.socket.remoteAddress === request.socket.localAddress &&
  !('x-forwarded-for' in request.headers) &&
  !isFromOutside(request)

/** Where a call comes from. A server in front of this one, on the same machine, tells whom it speaks for. */
export function callerAddress(context: Context<{ Bindings: Partial<HttpBindings> }>) {
  const { socket, headers } = context.env?.incoming ?? {}
  const passedOn = socket?.remoteAddress === socket?.localAddress && headers?.['x-forwarded-for']
  return (passedOn && String(passedOn).split(',').at(-1)!.trim()) || (socket?.remoteAddress ?? '')
}

/** Where pictures lie for a phone that has opened a socket. */
export const bucketAddressFor = (request: IncomingMessage) =>
  `${isFromOutside(request) ? publicAddress()!.origin : `http://${request.headers.host}`}/bucket/`

/** Where the phone that asks has found this server: it signs its calls with that address, and sees pictures there. */
export function originOf(context: Context<{ Bindings: Partial<HttpBindings> }>) {
  const incoming = context.env?.incoming
  return (incoming && isFromOutside(incoming) ? publicAddress()! : new URL(context.req.url)).origin
}

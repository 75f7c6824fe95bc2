import { signApi } from '@/lib/sign'
import type { ApiResponse, Call } from '@/api/service'
import { cancellationUser } from '@/api/user-service'
import { app } from './app'
import { actions } from './backstage'
import { systemMessages } from './common-service/systemMessages'

const address = 'http://phone.test/api/'

/** Calls the backend as the app does, signed in with this phone number, or as a visitor; `from`: the caller's address. */
export function caller(phone?: string, from?: string) {
  const token = phone && (actions.get('login')!.run({ phone }) as { token: string }).token
  const socket = { remoteAddress: from, localAddress: '10.0.0.1' }
  const connection = from ? { incoming: { headers: { host: 'localhost' }, socket } } : undefined
  return async <Fields, Data>(call: Call<Fields, Data>, fields: Fields) => {
    const body: object & { sign?: string } = Object.assign({ token }, fields)
    signApi(address + call.url, body, (sign) => (body.sign = sign))
    const answer = await app.request(address + call.url, { method: 'POST', body: JSON.stringify(body) }, connection)
    return (await answer.json()) as ApiResponse<Data>
  }
}

/** What somebody was told last about what others, or the clock, have decided. */
export const lastNews = (userId: number) => systemMessages.where('userId', userId).at(-1)?.message

/** Somebody wants to close their account, and the staff agree. */
export async function closeAccount(phone: string) {
  await caller(phone)(cancellationUser, undefined)
  actions.get('cancellation')!.run({ phone, answer: '同意' })
}

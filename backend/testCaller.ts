import { signApi } from '@/lib/sign'
import type { ApiResponse, Call } from '@/api/service'
import { app } from './app'
import { actions } from './backstage'

const address = 'http://phone.test/api/'

/** Calls the backend as the app does, signed in with this phone number, or as a visitor. */
export function caller(phone?: string) {
  const token = phone && (actions.get('login')!.run({ phone }) as { token: string }).token
  return async <Fields, Data>(call: Call<Fields, Data>, fields: Fields) => {
    const body: object & { sign?: string } = Object.assign({ token }, fields)
    signApi(address + call.url, body, (sign) => (body.sign = sign))
    const answer = await app.request(address + call.url, { method: 'POST', body: JSON.stringify(body) })
    return (await answer.json()) as ApiResponse<Data>
  }
}

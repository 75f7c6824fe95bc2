import type { Context } from 'hono'
import type { ApiResponse, Call } from '@/api/service'
import { parsed } from '@/lib/outside'
import { signApi } from '@/lib/sign'
import { callerAddress, originOf } from './address'
import { obeyBackstage } from './backstage'
import { allOrNothing, takeTime } from './changes'
import { meetDeadlines } from './deadlines'
import { Refusal, Reply } from './reply'
import { sessionOf } from './user-service/sessions'
import type { User } from './user-service/users'

type Answer<Data> = Data | Reply<Data>
/** A call changes all that it has to, or nothing, and at once. What takes its time comes after, as a function. */
type Result<Data> = Answer<Data> | (() => Promise<Answer<Data>>)
type Handler = (fields: never, user: User | undefined, address: string) => unknown

const handlers = new Map<string, Handler>()

/** Answers a call for everyone; `viewer` is whoever is signed in, if anyone is, and `address` where they call from. */
export function answer<Fields, Data>(
  call: Call<Fields, Data>,
  handler: (fields: Fields, viewer: User | undefined, address: string) => Result<Data>,
) {
  handlers.set(call.url, handler)
}

/** Answers a call that needs a login, which has come with its token. */
export function answerUser<Fields, Data>(
  call: Call<Fields, Data>,
  handler: (fields: Fields & { token: string }, user: User) => Result<Data>,
) {
  answer(call, (fields, viewer) => {
    if (!viewer) throw new Refusal('登录已过期，请重新登录', 1005)
    return handler(fields as Fields & { token: string }, viewer)
  })
}

/**
 * Pictures are kept as `bucket://…`: the address that a phone reaches this server at can change.
 * The texts travel with the address that this very phone used.
 */
const bucket = 'bucket://'
export const bucketAddress = (context: Context) => `${originOf(context)}/bucket/`

/** Answers with JSON, in which the bucket's files have their addresses. */
export function sendJson(context: Context, value: unknown) {
  const address = bucketAddress(context)
  const text = JSON.stringify(value)
    .replaceAll(bucket, address)
    // In a page's address.
    .replaceAll(encodeURIComponent(bucket), encodeURIComponent(address))
  return context.body(text, 200, {
    'content-type': 'application/json; charset=utf-8',
    // Short answers travel as they are.
    'content-length': String(Buffer.byteLength(text)),
  })
}

/** The road of every call: signature, caller, handler, envelope. */
export async function answerCall(context: Context) {
  const url = context.req.path.replace('/api/', '')
  const body = await context.req.text()
  const envelope = await settle(url, () => {
    checkSign(originOf(context) + context.req.path, fieldsIn(body))
    const fields = fieldsIn(body.replaceAll(bucketAddress(context), bucket))
    Object.values(fields).forEach(refuseAsText)
    const handler = handlers.get(url)
    if (!handler) {
      console.warn(`Nobody answers ${url}`)
      throw new Refusal('暂不支持该功能')
    }
    meetDeadlines()
    const result = allOrNothing(() => handler(fields as never, callerOf(fields.token), callerAddress(context)))
    return typeof result === 'function' ? takeTime(result as () => unknown) : result
  })
  return sendJson(context, envelope)
}

async function settle(url: string, run: () => unknown): Promise<ApiResponse> {
  try {
    await obeyBackstage(url)
    const result = await run()
    const { data, extra } = result instanceof Reply ? result : new Reply(result, {})
    return { code: 0, message: '', data: data ?? null, ...extra }
  } catch (failure) {
    if (failure instanceof Refusal) return refused(failure)
    console.error(url, failure)
    return { code: 1002, message: '系统繁忙，请稍后再试', data: null }
  }
}

const refused = ({ code, message, data }: Refusal): ApiResponse => ({ code, message, data })

function fieldsIn(body: string) {
  const fields = parsed<{ sign?: string; token?: unknown }>(body)
  if (typeof fields !== 'object' || !fields) throw new Refusal('提交的内容有误')
  return fields
}

/** A list or a record that is taken for a text or a number would be kept as "[object Object]". */
function refuseAsText(value: unknown) {
  const refuse = () => {
    throw new Refusal('提交的内容有误')
  }
  if (typeof value === 'object' && value) Object.defineProperty(value, Symbol.toPrimitive, { value: refuse })
}

function checkSign(url: string, { sign, ...fields }: { sign?: string }) {
  signApi(url, fields, (expected) => {
    if (sign !== expected) throw new Refusal('签名错误', 1004)
  })
}

function callerOf(token: unknown) {
  const session = typeof token === 'string' ? sessionOf(token) : undefined
  const user = session?.user
  if (session?.forcedOut)
    throw new Refusal(user?.phone ? '您的账号已在其他设备登录，请重新登录' : '您的账号已注销', 1007)
  return user
}

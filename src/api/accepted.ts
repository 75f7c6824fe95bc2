import type { ApiResponse } from './service'

/** An answer that said no. Its message is for the user; one without any didn't come from the backend. */
export class Refused extends Error {
  constructor(
    message: string | undefined,
    readonly code: number,
  ) {
    super(message || '网络超时')
  }
}

/** The data of an answer that says yes; a no is thrown, for `useAction` to show. */
export function agreed<Data>({ code, message, data }: ApiResponse<Data>) {
  if (code !== 0) throw new Refused(message, code)
  return data
}

/** What passes by itself, as a lost connection does: a busy backend, and a login that has ended. */
export const isPassing = ({ code }: { code?: number }) => !code || [1002, 1005, 1007].includes(code)

/** What a call answers; a refusal is thrown, and `useAction` tells the user. */
export const accepted = async <Data>(call: Promise<ApiResponse<Data>>) => agreed(await call)

/** The whole answer, where the page has something of its own to do about these codes; any other no is thrown. */
export async function expecting<Data>(call: Promise<ApiResponse<Data>>, ...codes: number[]) {
  const answer = await call
  if (!codes.includes(answer.code)) agreed(answer)
  return answer
}

/** The data, or nothing: for what the user needn't miss. */
export const quietly = <Data>(call: Promise<ApiResponse<Data>>) => accepted(call).catch(() => undefined)

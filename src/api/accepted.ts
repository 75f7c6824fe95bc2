import type { ApiResponse } from './service'

/** An answer that said no. Its message is for the user. */
export class Refused extends Error {
  constructor(
    message: string,
    readonly code: number,
  ) {
    super(message)
  }
}

/** The data of a call that the backend agreed to; a refusal is thrown, for `useAction` to show. */
export async function accepted<Data>(call: Promise<ApiResponse<Data>>) {
  const { code, message, data } = await call
  if (code !== 0) throw new Refused(message, code)
  return data
}

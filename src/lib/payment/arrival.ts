import { Refused } from '@/api/accepted'
import { getOrderPayStatus } from '@/api/order-service'
import type { ApiResponse } from '@/api/service'

const patience = 20

/** The money came too late, and is on its way back. */
export const isPaidBack = (failure: unknown) => failure instanceof Refused && failure.code === 1016

/** There is no use in asking again: that, or a login that has ended. */
const isOver = (code: number) => [1005, 1007, 1016].includes(code)

/** Nobody knows without the backend's own answer: it may be too busy for one, or a server before it speaks. */
async function isPaidNow(orderNum: string) {
  const answer: Partial<ApiResponse> = (await getOrderPayStatus({ orderNum }).catch(() => undefined)) ?? {}
  const { code, message } = answer
  if (code === undefined || code === 1002) return undefined
  if (isOver(code)) throw new Refused(message, code)
  return code === 0
}

/** Asks every second, without waiting for the last answer, until one is enough or the patience is at its end. */
function asking(orderNum: string, isEnough: (isPaid?: boolean) => boolean, isAtOnce = false) {
  return new Promise<boolean | undefined>((resolve, reject) => {
    let asked = 0
    let answered = 0
    const timer = setInterval(ask, 1000)
    async function ask() {
      if (++asked === patience) clearInterval(timer)
      try {
        const isPaid = await isPaidNow(orderNum)
        if (!isEnough(isPaid) && ++answered < patience) return
        resolve(isPaid)
      } catch (refusal) {
        reject(refusal)
      }
      clearInterval(timer)
    }
    if (isAtOnce) ask()
  })
}

/** Waits for money that is on its way. False: it hasn't come, and still may. */
export const arrival = async (orderNum: string) => Boolean(await asking(orderNum, (isPaid) => isPaid === true))

/** Whether it has come by now. A lost answer is asked for again. */
export async function payStatus(orderNum: string) {
  const isPaid = await asking(orderNum, (known) => known !== undefined, true)
  if (isPaid === undefined) throw { message: '网络超时' }
  return isPaid
}

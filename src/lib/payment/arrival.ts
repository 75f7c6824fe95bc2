import { getOrderPayStatus } from '@/api/order-service'

const patience = 20

/** `isOver`: there is no use in asking again. */
export async function payStatus(orderNum: string) {
  try {
    const { code } = await getOrderPayStatus({ orderNum })
    // Without a login the answer will never be another one.
    return { isPaid: code === 0, isOver: [0, 1005, 1007].includes(code) }
  } catch {
    return { isPaid: false, isOver: false }
  }
}

/** Asks every second, without waiting for the last answer, until one settles it or the patience is at its end. */
export function arrival(orderNum: string) {
  return new Promise<boolean>((resolve) => {
    let asked = 0
    let unpaid = 0
    const timer = setInterval(async () => {
      if (++asked === patience) clearInterval(timer)
      const { isPaid, isOver } = await payStatus(orderNum)
      if (!isOver && ++unpaid < patience) return
      clearInterval(timer)
      resolve(isPaid)
    }, 1000)
  })
}

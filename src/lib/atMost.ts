/** Lets only so many of the tasks handed to it run at the same time; the others wait for their turn. */
export function atMost(count: number) {
  let free = count
  const waiting: (() => void)[] = []
  return async <Result>(task: () => Promise<Result>) => {
    if (free) free--
    else await new Promise<void>((begin) => waiting.push(begin))
    try {
      return await task()
    } finally {
      const begin = waiting.shift()
      if (begin) begin()
      else free++
    }
  }
}

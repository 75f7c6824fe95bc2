/** Gives up on what may never end. */
export const within = <Value>(milliseconds: number, work: Promise<Value>) =>
  Promise.race([
    work,
    new Promise<never>((_, reject) => setTimeout(() => reject(new Error('It took too long')), milliseconds)),
  ])

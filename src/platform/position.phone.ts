import type { Position } from './types'

export const currentPosition = () =>
  new Promise<Position | undefined>((resolve) =>
    uni.getLocation({
      // The framework's time limit, also for a rough position: indoors, a phone may find none.
      highAccuracyExpireTime: 10_000,
      success: ({ latitude, longitude }) => resolve({ latitude, longitude }),
      fail: () => resolve(undefined),
    }),
  )

import type { Position } from './types'

export const currentPosition = () =>
  new Promise<Position | undefined>((resolve) =>
    uni.getLocation({
      success: ({ latitude, longitude }) => resolve({ latitude, longitude }),
      fail: () => resolve(undefined),
    }),
  )

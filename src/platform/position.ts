import type { Position } from './types'
import { virtualPhone } from './virtualPhone'

const westLake: Position = { latitude: 30.2461, longitude: 120.1413 }

/** Not the framework's own: where the browser refuses, that one asks map services outside. */
export async function currentPosition(): Promise<Position | undefined> {
  const { position } = virtualPhone.settings
  if (position === 'none') return undefined
  if (position === 'fixed') return westLake
  return new Promise((resolve) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => resolve({ latitude, longitude }),
      () => resolve(westLake),
      { timeout: 5000 },
    ),
  )
}

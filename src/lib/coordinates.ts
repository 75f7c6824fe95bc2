import gcoord from 'gcoord'
import type { Position } from '@/platform/types'

type System = 'WGS84' | 'GCJ02' | 'BD09'

/** A position as another map has it. Phones tell positions in WGS-84, the place search in GCJ-02, `PlaceMap` in BD-09. */
export function converted({ latitude, longitude }: Position, from: System, to: System): Position {
  const [east, north] = gcoord.transform([longitude, latitude], gcoord[from], gcoord[to])
  return { latitude: north, longitude: east }
}

import type { AlbumPhoto, AlbumPhotoLayout } from '@/api/records/album'

type Measured = Pick<AlbumPhoto, 'width' | 'height' | 'createTime'>

/** Where something stands on the wall, in pixels. */
interface Place {
  left: number
  top: number
  width: number
  height: number
}

export interface Tile extends Place {
  /** The photo's place in the list. */
  index: number
}

interface Heading {
  top: number
  text: string
  /** An hour of the day above it. */
  isHour: boolean
}

interface Wall {
  height: number
  tiles: Tile[]
  headings: Heading[]
}

function grid(photos: Measured[], width: number, columns: number): Wall {
  const gutter = 8
  const tile = { width: (width - (columns - 1) * gutter) / columns, height: 120 }
  const tiles = photos.map((_, index) => ({
    ...tile,
    index,
    left: (index % columns) * (tile.width + gutter),
    top: Math.floor(index / columns) * (tile.height + gutter),
  }))
  return { tiles, headings: [], height: Math.ceil(photos.length / columns) * (tile.height + gutter) }
}

/** Left and right by turns, whatever the heights. */
function waterfall(photos: Measured[], width: number): Wall {
  const gutter = 8
  const column = width / 2 - gutter / 2
  const ends = [0, 0]
  const tiles = photos.map((photo, index) => {
    const side = index % 2
    const height = column * (photo.height / photo.width || 1)
    const top = ends[side]
    ends[side] += height + gutter
    return { index, top, height, left: side * (column + gutter), width: column }
  })
  return { tiles, headings: [], height: Math.max(...ends) }
}

/** As 09:00-9:59. */
const hourRange = (hour: number) => `${String(hour).padStart(2, '0')}:00-${hour}:59`

/** Days, and the hours in them, stand in the order in which their first photo arrives. */
function timeline(photos: Measured[], width: number): Wall {
  const days = new Map<string, Map<number, number[]>>()
  photos.forEach(({ createTime }, index) => {
    const [day, time = ''] = createTime.split(' ')
    const hour = Number(time.slice(0, 2))
    const hours = days.get(day) ?? new Map<number, number[]>()
    const indexes = hours.get(hour) ?? []
    indexes.push(index)
    days.set(day, hours.set(hour, indexes))
  })

  const scale = width / 750
  const inset = 30 * scale
  const gutter = 16
  const tile = { width: (width - 2 * inset - 3 * gutter) / 4, height: 152 * scale }
  const tiles: Tile[] = []
  const headings: Heading[] = []
  let top = 0
  for (const [day, hours] of days) {
    headings.push({ top, text: day, isHour: false })
    top += 40
    for (const [hour, indexes] of hours) {
      headings.push({ top, text: hourRange(hour), isHour: true })
      top += 32
      indexes.forEach((index, place) =>
        tiles.push({
          ...tile,
          index,
          left: inset + (place % 4) * (tile.width + gutter),
          top: top + Math.floor(place / 4) * (tile.height + gutter),
        }),
      )
      top += Math.ceil(indexes.length / 4) * (tile.height + gutter)
    }
  }
  return { tiles, headings, height: top }
}

const layouts = { 0: grid, 1: waterfall, 2: timeline }

/** All heights are known beforehand, so that only what is near the screen has to be drawn. */
export const wallLayout = (layout: AlbumPhotoLayout, photos: Measured[], width: number, columns = 3) =>
  layouts[layout](photos, width, columns)

import type { CoHostLayout } from '@/api/records/live'

/** What differs between the rooms. */
const rooms = {
  anchor: { columnTop: 'var(--status-bar-height) + 84px', gridTop: 125, margin: 0 },
  audience: { columnTop: '130px', gridTop: 150, margin: 2 },
}

const rowHeight = 150
const whole = { left: '0', top: '0', width: '100%', height: '100%' }

/**
 * Where each picture stands, the anchor's first. Without a grid it fills the screen, and the others stand at the edge.
 * A grid of four is filled column by column where `isByColumns`.
 */
export function stage(room: keyof typeof rooms, layout: CoHostLayout, count: number, isByColumns = true) {
  const { columnTop, gridTop, margin } = rooms[room]
  function inGrid(place: number) {
    const columns = count > 4 ? 3 : 2
    const isTall = count === 2 || (count === 3 && place === 0)
    // Of two columns with two rows each, a tall picture takes both.
    const cell = count === 2 ? place * 2 : count === 3 && place ? place + 1 : place
    const goesDown = count < 4 || (count === 4 && isByColumns)
    const [column, row] = goesDown ? [cell >> 1, cell & 1] : [cell % columns, Math.floor(cell / columns)]
    const width = `(100% / ${columns} - ${count > 4 ? margin : 0}px)`
    return {
      left: `calc(${column} * ${width})`,
      top: `${gridTop + row * rowHeight}px`,
      width: `calc(${width})`,
      height: `${isTall ? 2 * rowHeight : rowHeight}px`,
    }
  }
  const atEdge = (place: number) => ({
    right: '0',
    top: `calc(${columnTop} + ${(place - 1) * 100}px)`,
    width: '100px',
    height: '100px',
  })
  return Array.from({ length: count }, (_, place) =>
    count === 1 || (layout === 0 && place === 0) ? whole : layout === 0 ? atEdge(place) : inGrid(place),
  )
}

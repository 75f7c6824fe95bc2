/** How goods stand: side by side, or each in a row with its picture on the left. */
export interface Layout {
  box: string
  item: string
  cover: string
  /** Less fits in. */
  isSmall?: boolean
}

/** The look of a tile in a grid. */
export const tile = 'overflow-hidden rounded bg-white'
/** Two in a row. */
export const pairs: Layout = { box: 'grid grid-cols-2 gap-2', item: tile, cover: 'aspect-square w-full' }

/** How goods stand: side by side, or each in a row with its picture on the left. */
export interface Layout {
  box: string
  item: string
  cover: string
  /** Less fits in. */
  isSmall?: boolean
}

export const tile = 'overflow-hidden rounded bg-white'
export const pairs: Layout = { box: 'grid grid-cols-2 gap-2', item: tile, cover: 'aspect-square w-full' }

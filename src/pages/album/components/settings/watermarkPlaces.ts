import type { AlbumWatermark } from '@/api/records/album'

/** Where on a photo a watermark can lie. */
export const watermarkPlaces: { gravity: AlbumWatermark['gravity']; name: string; cell: string }[] = [
  { gravity: 'northwest', name: '左上', cell: 'col-start-1 row-start-1' },
  { gravity: 'north', name: '中上', cell: 'col-start-2 row-start-1' },
  { gravity: 'northeast', name: '右上', cell: 'col-start-3 row-start-1' },
  { gravity: 'center', name: '中间', cell: 'col-start-2 row-start-2' },
  { gravity: 'southwest', name: '左下', cell: 'col-start-1 row-start-3' },
  { gravity: 'south', name: '中下', cell: 'col-start-2 row-start-3' },
  { gravity: 'southeast', name: '右下', cell: 'col-start-3 row-start-3' },
]

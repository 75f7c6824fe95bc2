/*
 * Describes shared goods as data: link paths, a card layout and, for a user who is logged in, a
 * poster. The poster's layout is a function, because it needs the picture of the code, which is
 * made from `code`. `goodsPoster` adds the price layers of ordinary goods to the frame that
 * `posterWith` lays out, so other things on sale can bring prices of their own.
 */
import type { Goods } from '@/api/records/goods'
import { picture } from '@/app/config'
import { sharePaths } from '@/app/shareRoutes'
import { cut } from '@/lib/poster/cut'
import type { Layer, PosterLayout } from '@/lib/poster/poster'
import { codeText } from '@/lib/sharing/codePicture'
import type { Shareable } from '@/lib/sharing/shareable'
import { useMe } from '@/store/me'

/**
 * Just the fields that are read here, so that a caller doesn't need the whole record.
 */
type Shared = Pick<Goods, 'goodsId' | 'title' | 'coverImage' | 'preferentialPrice' | 'originalPrice'>

/** How goods leave the app. Visitors recommend nobody, so that their shares have no code and no poster. */
export function goodsShare(goods: Shared): Shareable {
  const { goodsId, title, coverImage } = goods
  const { user } = useMe()
  return {
    title,
    coverImage,
    ...sharePaths(1, { goodsId, shareUserId: user?.id }),
    card: goodsCard(coverImage),
    poster: user && {
      code: codeText('index', 1, user.id, goodsId, user.id),
      layout: (qrCode) => goodsPoster(goods, user, qrCode),
    },
  }
}

/** The small picture of goods that travels with their link. */
export const goodsCard = (coverImage: string): PosterLayout => ({
  width: 150,
  height: 120,
  enlarged: 4,
  fileType: 'jpg',
  layers: [{ picture: coverImage, left: 0, top: 0, width: 150, height: 120 }],
})

const red = '#ff3b30'

/**
 * Prices must be numbers: `toFixed` turns 9.9 into "9.90". Sign and amount differ in size, so
 * their tops differ too: 824 + 26 and 814 + 36 both come to 850.
 */
const goodsPoster = (goods: Shared, sharer: Sharer, qrCode: string) =>
  posterWith(goods, sharer, qrCode, [
    { text: '¥', left: 30, top: 824, size: 26, color: red },
    { text: goods.preferentialPrice.toFixed(2), left: 48, top: 814, size: 36, color: red },
    { text: `¥${goods.originalPrice.toFixed(2)}`, left: 30, top: 866, size: 26, color: '#cbcbcb', struck: true },
  ])

/**
 * The store's user is passed on as it is, so these names must match its fields.
 */
interface Sharer {
  face: string
  name: string
}

/** The poster of anything that a shop sells; `prices` say what it costs. */
export const posterWith = (
  { title, coverImage }: Pick<Goods, 'title' | 'coverImage'>,
  { face, name }: Sharer,
  qrCode: string,
  prices: Layer[],
): PosterLayout => ({
  width: 600,
  height: 930,
  layers: [
    { picture: picture('image/can-bg.png'), left: 0, top: 0, width: 600, height: 930, radius: 12 },
    { picture: face, left: 35, top: 30, width: 110, height: 110, radius: 55 },
    { text: name, left: 184, top: 35, width: 380, lines: 1, size: 32, color: '#333333' },
    { text: '给你分享了一个好物', left: 184, top: 92, size: 28, color: '#666666' },
    { picture: coverImage, left: 35, top: 164, width: 530, height: 530, radius: 12 },
    { picture: qrCode, required: true, left: 415, top: 712, width: 150, height: 150 },
    { text: '扫码查看详情', left: 415, top: 876, size: 24, color: '#666666' },
    { text: cut(title, 20), left: 35, top: 712, width: 372, lines: 2, size: 34, color: '#333333' },
    ...prices,
  ],
})

/*
 * Describes the recruitment poster as data: a background, the shop's name, logo and staff note,
 * and the code to scan with its caption.
 */
import type { Employer } from '@/api/records/shop'
import { picture } from '@/app/config'
import type { PosterLayout } from '@/lib/poster/poster'
import { employerNote } from './employerNote'

/** What a shop finds its staff with. */
export function recruitmentPoster(shop: Employer, qrCode: string): PosterLayout {
  const color = '#333333'
  // The layers share one 690 by 880 space. The logo ends at 27 + 144 = 171, left of the texts at
  // 208 and 255; the code ends at 250 + 500 = 750, above the caption at 775.
  return {
    width: 690,
    height: 880,
    layers: [
      { picture: picture('start/bg.png'), left: 0, top: 0, width: 690, height: 880 },
      { text: shop.shopName, left: 208, top: 80, width: 450, height: 42, size: 34, weight: 600, color },
      { picture: qrCode, required: true, left: 91, top: 250, width: 500, height: 500 },
      { picture: shop.logo, left: 27, top: 76, width: 144, height: 144, radius: 16 },
      {
        text: `扫码即成为${shop.shopName}的员工`,
        left: 60,
        top: 775,
        width: 570,
        height: 40,
        size: 30,
        smallest: 20,
        align: 'center',
        color,
      },
      { text: employerNote(shop), left: 255, top: 170, width: 390, height: 40, size: 30, smallest: 22, color },
    ],
  }
}

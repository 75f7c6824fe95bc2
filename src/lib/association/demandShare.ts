import type { Demand } from '@/api/records/demand'
import type { Id } from '@/api/records/user'
import { pageUrl } from '@/app/navigation'
import { goodsCard } from '@/lib/goods/goodsShare'
import type { PosterLayout } from '@/lib/poster/poster'
import type { Shareable } from '@/lib/sharing/shareable'
import { useMe } from '@/store/me'

/** The beginning of a text that is too long to be a title. */
function beginning(text: string) {
  const characters = [...text]
  return characters.length > 50 ? characters.slice(0, 49).join('') : text
}

/** How a demand leaves the app. Its card opens the demand's own page, without the way through the home tab. */
export function demandShare(demand: Demand, ghId: Id, isRich: boolean): Shareable {
  const { id: demandId, title, content, cover, face } = demand
  const url = isRich ? '/pages/association/associationNeedsDetailPc' : '/pages/association/associationNeedsDetail'
  const query = { recommendUserId: useMe().id, demandId, ghId }
  return {
    title: title || beginning(content),
    coverImage: cover || face,
    path: pageUrl(url, { pageType: isRich ? 22 : 9, ...query }),
    h5Path: pageUrl(url, query),
    card: cover ? goodsCard(cover) : demandCard(demand),
  }
}

const demandCard = ({ face, name, content }: Demand): PosterLayout => ({
  width: 250,
  height: 200,
  enlarged: 3,
  background: '#ffffff',
  layers: [
    { picture: face, left: 15, top: 39, width: 38, height: 38, radius: 3 },
    { text: name, left: 62.5, top: 45, width: 190, lines: 1, size: 15, color: '#2ea1ff' },
    { text: beginning(content), left: 15, top: 90, width: 220, height: 60, size: 13, color: '#333333' },
  ],
})

/** The poster of a rich demand, with the code that leads to it. */
export const demandPoster = ({ cover, face, title, content }: Demand, qrCode: string): PosterLayout => ({
  width: 638,
  height: 950,
  radius: 16,
  background: '#ffffff',
  layers: [
    { picture: cover || face, left: 40, top: 40, width: 558, height: 640 },
    { text: title, left: 40, top: 730, width: 380, lines: 1, size: 40, weight: 500, color: '#000000' },
    { text: content, left: 40, top: 790, width: 380, lines: 2, size: 30, weight: 500, color: '#333333' },
    { text: '扫描二维码查看详情', left: 0, top: 890, width: 632, size: 28, align: 'center', color: '#000000' },
    { picture: qrCode, required: true, left: 450, top: 713, width: 145, height: 145 },
  ],
})

import { checkUserAlbumSpace } from '@/api/album-service'
import type { Id } from '@/api/records/user'
import { expecting } from '@/api/accepted'
import { openPage, type PageUrl } from '@/app/navigation'
import { isConfirmed, showTipsModel, tellFailure } from '@/lib/tips'
import { useMe } from '@/store/me'

/** What stands in the way of an upload, and in that of all others after it: 5002 tells those who help the owner. */
const spaceCodes = [5001, 5002, 6601, 6602]

export const needsSpace = ({ code }: { code?: number }) => spaceCodes.includes(code!)

const buyPage = '/pages/myPoint/becomeMember?album=true'

async function offer(text: string, page: PageUrl) {
  if (await isConfirmed(text, '提示', { yes: '升级会员' })) openPage(page)
}

/** By the level that somebody has. */
const larger = ['个人会员可提升至10G', '企业会员可提升至100G', '招商版会员可提升至1T']

const offerSpace = (vipLevel: number) =>
  offer(['您的存储空间不足', larger[vipLevel]].filter(Boolean).join('~'), buyPage)

/** Tells why photos were refused, and leads owners to the membership that helps. */
function tellSpaceRefusal(
  failure: { code?: number },
  full: (vipLevel: number) => unknown,
  memberPage: PageUrl = '/pages/vipSet/vipSet',
) {
  if (failure.code === 5001) return full(useMe().vipLevel)
  if (failure.code === 6602) return offer('铂金及以上会员才可使用本功能，请先升级会员', memberPage)
  if (failure.code === 6601) return offer('尚未开通会员，请先开通会员', memberPage)
  return tellFailure(failure)
}

/** Tells why there is no new album. */
export const tellRefusedAlbum = (failure: { code?: number }) => tellSpaceRefusal(failure, offerSpace, buyPage)

/** Tells why the album didn't take photos that lie in the bucket already. */
export const tellRefusedPhotos = (failure: { code?: number }) =>
  tellSpaceRefusal(failure, (vipLevel) =>
    vipLevel < 3 ? offer('您的存储空间不足~升级招商会员可提升至1T', buyPage) : isConfirmed('您的存储空间不足', '提示'),
  )

/** Whether there is room for so many bytes in the album; if not, the user knows why. */
export async function hasSpace(albumId: Id, size: number) {
  const answer = await expecting(checkUserAlbumSpace({ albumId, size }), ...spaceCodes)
  if (answer.code !== 0) tellSpaceRefusal(answer, offerSpace)
  else if (!answer.data) showTipsModel('空间不足')
  return answer.code === 0 && answer.data
}

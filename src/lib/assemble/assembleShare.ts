/*
 * Builds what a group buy and a team that is still open look like when shared. Each share joins
 * the paths from `sharePaths` with a card, and an offer can add a poster. The cards are plain
 * layouts made at once from the record, while the poster waits for its code. `useMe` supplies the
 * sharer, whose id goes into the paths.
 */
import type { AssembleListItem, AssembleMeta, AssembleTeam } from '@/api/records/assemble'
import type { UserInfo } from '@/api/records/user'
import { picture } from '@/app/config'
import { sharePaths } from '@/app/shareRoutes'
import { posterWith } from '@/lib/goods/goodsShare'
import { percentOf, priceText, toCents } from '@/lib/money'
import type { Layer, PosterLayout } from '@/lib/poster/poster'
import { codeText } from '@/lib/sharing/codePicture'
import type { Shareable } from '@/lib/sharing/shareable'
import { useMe } from '@/store/me'

/**
 * Narrowed to the fields used here, so a caller can share without holding a whole group buy
 * record. `commissionOf` reads just the price and the proportion from it.
 */
type Offer = Pick<AssembleMeta, 'assembleMetaId' | 'title' | 'coverImage' | 'oneDistributionProportion'> &
  Pick<AssembleListItem, 'originalPrice' | 'preferentialPrice'>

/** What a sharer earns for a piece, with two decimals. */
export const commissionOf = ({ originalPrice, oneDistributionProportion }: Omit<Offer, 'assembleMetaId'>) =>
  priceText(percentOf(toCents(originalPrice), Number(oneDistributionProportion)))

/** A group buy as it leaves the app. From a checkout it goes without a poster. */
export function assembleShare(offer: Offer, hasPoster = true): Shareable {
  // The user may be undefined: the paths then carry no sharer, and no poster is offered even if
  // `hasPoster` is true.
  const { assembleMetaId, title, coverImage } = offer
  const { user } = useMe()
  return {
    title,
    coverImage,
    ...sharePaths(11, { assembleMetaId, shareUserId: user?.id }),
    card: offerCard(offer),
    poster:
      user && hasPoster
        ? {
            code: codeText('index', 11, user.id, assembleMetaId, user.id),
            // A function, because the picture of the code is made from `code` first and handed in
            // afterwards.
            layout: (qrCode) => offerPoster(offer, user, qrCode),
          }
        : undefined,
  }
}

/** A team that still lacks somebody. */
export function teamShare(team: AssembleTeam, orderNum: string): Shareable {
  // The order number, not the group buy's id, tells which team the link joins. `poster` is left
  // out, so a team has just its card.
  return {
    title: '我正在买这个好东西，和我一起买吧！',
    coverImage: team.coverImage,
    ...sharePaths(12, { orderNum, shareUserId: useMe().id }),
    card: teamCard(team),
  }
}

/**
 * `left` is the edge of a box 100 wide, not the middle of the text: with 101.6 the text centres on
 * 151.6.
 */
const centred = (text: string, left: number, top: number, size: number, color: string): Layer => ({
  text,
  left,
  top,
  size,
  color,
  width: 100,
  align: 'center',
  lines: 1,
})

/**
 * The background comes first because it fills the whole card and the other layers lie on it.
 */
const offerCard = ({ coverImage, originalPrice, preferentialPrice }: Offer): PosterLayout => ({
  width: 200,
  height: 160,
  enlarged: 3,
  layers: [
    { picture: picture('assemble/share-bg4.png'), left: 0, top: 0, width: 200, height: 160 },
    { picture: coverImage, left: 12, top: 46.4, width: 101.6, height: 101.6, radius: 3.2 },
    centred(`¥${originalPrice}`, 101.6, 56, 19.2, '#ff3c32'),
    centred(`¥${preferentialPrice}`, 104, 92, 11.2, '#fa541c'),
  ],
})

/**
 * The round shapes have a radius of half their side, 14 for 28. The badge starts at 106.4, above
 * the face's lower edge at 112, so it has to follow the face to overlap it. The dashed ring with
 * the question mark stands for the place still open.
 */
const teamCard = ({ coverImage, originalPrice, face }: AssembleTeam): PosterLayout => ({
  width: 200,
  height: 160,
  enlarged: 3,
  background: '#ffffff',
  layers: [
    { picture: picture('assemble/share-bg5.png'), left: 0, top: 0, width: 200, height: 160 },
    { picture: coverImage, left: 11.2, top: 44.8, width: 104, height: 104, radius: 3.2 },
    centred(`¥${originalPrice}`, 101.6, 52, 16.8, '#ff3c32'),
    {
      picture: face,
      left: 120.8,
      top: 84,
      width: 28,
      height: 28,
      radius: 14,
      border: { width: 0.8, color: '#ff3c33' },
    },
    { fill: '#ff3c33', left: 123.2, top: 106.4, width: 24, height: 9.6, radius: 4.8 },
    { text: '团长', left: 123.2, top: 108, width: 24, size: 6.4, color: '#ffffff', align: 'center' },
    {
      left: 156.8,
      top: 76,
      width: 28,
      height: 28,
      radius: 14,
      border: { width: 0.8, color: '#9f9f9f', dashed: true },
    },
    { text: '?', left: 156.8, top: 83, width: 28, size: 12, color: '#b3b3b3', align: 'center' },
  ],
})

/**
 * `originalPrice` has to be a number here, as `toFixed` fails on a string.
 */
function offerPoster(offer: Offer, sharer: Pick<UserInfo, 'face' | 'name'>, qrCode: string) {
  // With a price of 100, a preferential price of 20 and a proportion of 10, this reads
  // 购买省20元分享赚10.00元: the saving is printed as it comes, the commission with two decimals.
  const slogan = `购买省${offer.preferentialPrice}元分享赚${commissionOf(offer)}元`
  // The currency sign is smaller and sits 10 lower than the amount, so both end at 846.
  return posterWith(offer, sharer, qrCode, [
    { text: '¥', left: 35, top: 820, size: 26, color: '#ff3b30' },
    { text: offer.originalPrice.toFixed(2), left: 53, top: 810, size: 36, color: '#ff3b30' },
    { text: slogan, left: 35, top: 870, size: 28, color: '#2ea1ff' },
  ])
}

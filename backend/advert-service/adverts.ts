import type { Advert } from '@/api/records/advert'
import type { CircleAdvert } from '@/api/records/circle'
import type { Yuan } from '@/lib/money'
import { goods, pricesOf, type StoredGoods } from '../goods-service/goods'
import { marks } from '../marks'
import { inOrder } from '../sorted'
import { whenClosed } from '../user-service/closing'
import type { User } from '../user-service/users'
import { table } from '../world'

interface ShownGoods {
  coverImage: string
  goodsTitle: string
  preferentialPrice: Yuan
}

interface StoredAdvert extends Pick<Advert, 'content' | 'region' | 'examineStatus' | 'launchStatus'> {
  id: number
  /** The advertiser. */
  userId: number
  /** A picture's address; goods bring their own. */
  image: string
  /** 0: it shows a picture. */
  goodsId: number
  /** What is left of goods that were deleted. */
  formerGoods?: ShownGoods
  packageId: number
  /** How many people shall see it. */
  exposureNum: number
  examineRefuseContent: string
}

/** What was paid for, with money or with points. Staff look at each before anybody else does. */
export const adverts = table<StoredAdvert, 'userId' | 'content' | 'packageId' | 'exposureNum'>(
  'paidAdverts',
  '该广告已下架',
  {
    region: '不限',
    image: '',
    goodsId: 0,
    examineStatus: 0,
    examineRefuseContent: '',
    launchStatus: 0,
  },
)

/** Who has opened an advert. */
const exposures = marks('exposures')
export const viewersOf = exposures.who
export const exposuresOf = exposures.count

whenClosed(({ id }) => adverts.where('userId', id).forEach(adverts.remove))

const shownGoods = (item: StoredGoods): ShownGoods => ({
  coverImage: item.coverImage,
  goodsTitle: item.title,
  preferentialPrice: pricesOf(item).preferentialPrice,
})

/** The advertised goods, also when there are none any more. */
export function goodsIn({ goodsId, formerGoods }: StoredAdvert) {
  const item = goods.get(goodsId)
  return item ? shownGoods(item) : formerGoods!
}

/** Goods are about to be deleted, and with them end their adverts. One that was rejected stays so. */
export function endAdvertsOf(item: StoredGoods) {
  for (const advert of adverts.where('goodsId', item.id)) {
    advert.formerGoods = shownGoods(item)
    if (advert.examineStatus !== 2) Object.assign(advert, { examineStatus: 1, launchStatus: 2 })
  }
}

/** Whether goods wait for their advert, or have one: they can't get another one meanwhile. */
export const isAdvertised = (goodsId: number) =>
  adverts.where('goodsId', goodsId).some((advert) => advert.examineStatus !== 2 && advert.launchStatus !== 2)

/** While its goods are off sale, an advert rests. */
const isRunning = ({ examineStatus, launchStatus, goodsId }: StoredAdvert) =>
  examineStatus === 1 && launchStatus !== 2 && (!goodsId || goods.get(goodsId)?.isOnSale)

function noteDelivery(advert: StoredAdvert) {
  advert.launchStatus = exposures.count(advert) < advert.exposureNum ? 1 : 2
}

/** Somebody has opened an advert, which counts once for each, and never for the advertiser. */
export function expose(advert: StoredAdvert, viewer: User) {
  if (!isRunning(advert) || viewer.id === advert.userId || exposures.has(advert, viewer)) return
  exposures.add(advert, viewer)
  noteDelivery(advert)
}

/** So many more people see it, whom this world doesn't know by name. */
export function exposeToStrangers(advert: StoredAdvert, people: number) {
  exposures.addStrangers(advert, Math.min(people, advert.exposureNum - exposures.count(advert)))
  noteDelivery(advert)
}

/**
 * The advert that comes after the one seen last. Those that the reader hasn't opened yet come first, and of these the one
 * with the smallest part of its people reached. The one seen last keeps its place, though it may have been opened since.
 */
export function nextAdvert(lastId: number, reader?: User): CircleAdvert | undefined {
  const running = adverts.where('examineStatus', 1).filter(isRunning).reverse()
  const turns = inOrder(running, (advert) => {
    const hasOpened = exposures.has(advert, reader)
    const isKnown = advert.userId === reader?.id || (hasOpened && advert.id !== lastId)
    return Number(isKnown) + (exposures.count(advert) - hasOpened) / advert.exposureNum
  })
  const advert = turns[(turns.findIndex(({ id }) => id === lastId) + 1) % turns.length]
  if (!advert) return
  const { id: advertId, content: advertContent, goodsId, image } = advert
  const common = { dataType: 1 as const, advertId, advertContent }
  if (!goodsId) return { ...common, advertType: 0, advertImgs: image }
  return { ...common, advertType: 2, goodsId, shopId: goods.existing(goodsId).shopId, ...goodsIn(advert) }
}

import type { DispatchDemandType } from '@/api/records/dispatch'
import { toYuan, type Cents } from '@/lib/money'
import { only } from '../reply'
import { table } from '../world'

interface Offer {
  id: number
  userId: number
  demandType: DispatchDemandType
  great: string
  caseContent: string
  caseImg: string[]
  quotationAmount: Cents
  recommendReason: string
  /** A newer one has taken its place; whoever enrolled with it still stands by it. */
  isFormer: boolean
}

/** What providers offer for each type of demand: each version once, however many enrolments were made with it. */
export const offers = table<Offer, Exclude<keyof Offer, 'isFormer'>>('dispatchOffers', '该报价已被删除', {
  isFormer: false,
})

/** Somebody's offers as they are now, one for each type at most. */
export const offersOf = ({ id }: { id: number }) => offers.where('userId', id).filter(({ isFormer }) => !isFormer)

/** What others read of an offer. */
export const shownOffer = (offer: Offer) => ({
  ...only(offer, 'great', 'caseContent', 'recommendReason'),
  caseImg: offer.caseImg.join(','),
  quotationAmount: toYuan(offer.quotationAmount),
})

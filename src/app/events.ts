import { onScopeDispose } from 'vue'
import type { ActivityContact, ActivityDetailBlock, EnrollField } from '@/api/records/activity'
import type { LaunchStyle } from '@/api/records/album'
import type { Circle, CircleJoinType } from '@/api/records/circle'
import type { CourseChargeType } from '@/api/records/course'
import type {
  AdvertisableGoods,
  GoodsListItem,
  GoodsOffer,
  GoodsParameter,
  NewSkuProperty,
  SkuCard,
} from '@/api/records/goods'
import type { LiveGoodsItem } from '@/api/records/live'
import type { ShippingAddress } from '@/api/records/order'
import type { Id } from '@/api/records/user'
import { placeInHistory } from '@/platform/pagesBehind'
import type { PictureFile } from '@/platform/types'

/** As the map names it. */
interface Place {
  name: string
  address: string
  longitude: string
  latitude: string
}

/** What one page tells all others that are open, with what it hands them. */
export interface Events {
  // What a page that was opened to choose something hands back: `usePageChoice` opens it and hears it.
  activityDetail: { activityIntroduction: string; activityInfoContent: ActivityDetailBlock[] }
  addressRefresh: ShippingAddress
  bankCodeListRefresh: { bankCode: number; bank: string }
  bankListRefresh: { bankId: number; openBank: string }
  /** A card background, which lies among the drafts. */
  bgCard: void
  /** A service provider's case. The pictures come without the bucket's address. */
  caseContentInfo: { caseContent: string; caseImg: string[] }
  /** A place for an activity. */
  chooseAdress: Place
  /** A place for a card, a journal post or a chat. */
  chooseLocation: Place
  /** Pictures of the phone's gallery, for an album. */
  chooseImg: PictureFile[]
  chooseSkin: { id: number; name: string }
  /** Goods to advertise. */
  choseProduct: AdvertisableGoods
  classifyRefresh: { id: number; name: string }
  contactData: ActivityContact[]
  contactDataOften: ActivityContact[]
  /** How people join a community; the amounts are empty for ways that are free. */
  currentSelect: { currentSelect: { id: CircleJoinType; text: string }; price: string; percent: string }
  expressListRefresh: { expressCollection: string; expressCollectionId: number }
  /** Goods for a new group buy. */
  openAssembleRefresh: { goodsInfo: GoodsOffer }
  /** The description of goods, as far as it is written. */
  goodsDetails: string
  paramRefresh: GoodsParameter[]
  /** What a course costs. */
  select: { select: { id: CourseChargeType; type: string }; price?: string }
  selectCity: { provinceName: string; cityName: string }
  selectGoods: { selectGoods: GoodsListItem[] }
  serviceRefresh: { id: number[]; name: string[] }
  setLaunchPage: LaunchStyle
  shopDataRefresh: { shopClassifyId: number; shopClassifyName: string }
  shopDataVideoRefresh: { videoId: number; videoDuration: string }
  specRefresh: { skuProperty: NewSkuProperty[]; skuInfo: SkuCard[] }
  /** Step two of a dispatch demand, for step one to hand it back. */
  needBaseInfo: object
  /** The description of a dispatch demand. */
  successDesc: string
  successRecommendReason: string
  /** Goods to sell in a live room. */
  sureCheckedShop: { list: LiveGoodsItem[] }
  /** The launch picture of an album. */
  uploadImg: string
  userEnroll: EnrollField[]

  // What has changed, so that whoever shows it loads again.
  /** Somebody has looked at an album. */
  AddBrowseNumStatus: void
  /** The user has applied to work for a shop, not for one of its teams. */
  applySuccess: { shopId: Id }
  /** A community was left. */
  associationRefresh: void
  /** A message's banner or notification was tapped. */
  chatsWanted: void
  /** A live notice was published. */
  createNoticePlayer: { circleId: Id }
  /** A course was published or changed. */
  courseRefresh: void
  delCourse: { circleId: Id }
  /** Own goods were saved: for the shop, and for the goods' own page. */
  detailsEditRefresh: void
  detailsRefresh: void
  /** A dispatch demand, or somebody's enrolment for one. */
  dispatchRefresh: void
  /** Group buys; `ws`: the shop that they need is there now, `fb`: goods for one are. */
  groupPurchasingRefresh: { type?: 'ws' | 'fb' }
  /** A community's demands, a card's videos or a shop. */
  indexRefresh: void
  /** Goods were left by the back button. */
  isGoods: void
  /** A gift order was paid. */
  memberGoodsDetail: void
  /** A chat has a new line. */
  messageListRefresh: void
  messageQuickRefresh: void
  /** A message was forwarded into a community. */
  msgRefresh: void
  /** The parts of a community that its owner has closed. */
  only: Pick<Circle, 'id' | 'isMessageStatus' | 'isDemandStatus'>
  orderDetailRefresh: void
  orderRefresh: void
  /** A community's promotion was bought. */
  recomGroup: { circleId: number }
  /** A journal post was written. */
  refresh: void
  /** Photos came into an album. */
  refreshData: void
  /** An advert was published. */
  releaseSuccess: void
  /** A seller has shipped an order, or decided on what comes back. */
  sellOrderRefresh: void
  /** A buyer's team in a group buy. */
  shareAssembleRefresh: void
  /** A time left has run out, and with it the state that a page shows. */
  timeUp: void
  /** The visitors were read. */
  trajectoryNumRefresh: void
  /** Somebody was let in at an activity, with the ticket of this enrollment. */
  ticketInspected: { enrollId: number }
  /** Goods are back on sale. */
  underCarriageRefresh: void
  /** An album was made. `scroll`: the albums come into view. */
  updataData: { scroll: boolean }
  /** The user's membership, shop or merchant registration. */
  vipSetRefresh: void
}

/** What was told last and nobody has heard yet. */
const unheard = new Map<keyof Events, unknown>()

/** Tells all other open pages something, for those that `hear` it. */
export function tell<Name extends keyof Events>(
  event: Name,
  ...value: Events[Name] extends void ? [] : [Events[Name]]
) {
  unheard.set(event, value[0])
  uni.$emit(event, ...value)
}

/** What a page has missed that a reload of the next one had closed, once "back" opens it anew. */
export function missed<Name extends keyof Events>(event: Name) {
  // Whoever goes forward to a page that they have left begins anew.
  if (!placeInHistory().forward || getCurrentPages().length > 1) return
  const value = unheard.get(event)
  unheard.delete(event)
  return value as Events[Name] | undefined
}

/** Whoever opens such a page again begins anew. */
export const forgetMissed = () => unheard.clear()

/** Listens to what other pages `tell`, from a page's or component's setup on, also while other pages cover it. */
export function hear<Name extends keyof Events>(event: Name, listener: (value: Events[Name]) => void) {
  function take(value: Events[Name]) {
    unheard.delete(event)
    listener(value)
  }
  uni.$on(event, take)
  onScopeDispose(() => uni.$off(event, take))
}

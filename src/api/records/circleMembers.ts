import type { CircleMemberType } from './circle'
import type { CardExchangeState } from './people'
import type { Switch, VipLevel } from './user'

export interface CircleMemberItem {
  userId: number
  face: string
  name: string
  job: string
  personalSignature: string
  phone: string
  /** The owner's note on this member; may be empty. */
  label: string
  memberType: CircleMemberType
  /** Has answered the join form. */
  isJoinInfo: Switch
  /** Whether the viewer has collected this member's card. */
  cardCollectionStatus: Switch
  cardExchangeStatus: CardExchangeState
}

export interface CircleApplication {
  userId: number
  face: string
  name: string
  job: string
  /** The reason given; may be empty. */
  content: string
  memberType: CircleMemberType
  /** Once answered: 1 agreed, 0 refused, the reverse of the answer's own `type`. */
  state?: 0 | 1
}

/** One of the user's contacts, who could be brought into a community. */
export interface CircleContactItem {
  id: number
  face: string
  name: string
  job: string
  vipLevel: VipLevel
  /** 0 not in the community, 1 a member, 2 has applied. */
  joinStatus: 0 | 1 | 2
}

/** A member's place among those who brought others in. */
export interface InviteRankItem {
  userId: number
  face: string
  name: string
  job: string
  importUserNum: number
}

/** A member's sign-ins: the latest, and how many there are. */
export interface CircleSigninItem {
  userId: number
  face: string
  name: string
  /** As in 2024-03-05 08:30:00. */
  signinTime: string
  num: number
}

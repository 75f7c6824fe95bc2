import type { CircleMemberType } from './circle'
import type { CardExchangeState, Person } from './people'
import type { Switch, VipLevel } from './user'

export interface CircleMemberItem extends Person {
  job?: string
  personalSignature?: string
  phone: string
  cardExchangeStatus: CardExchangeState
  /** The owner's note on this member; may be empty. */
  label: string
  memberType: CircleMemberType
  /** Has answered the join form. */
  isJoinInfo: Switch
  cardCollectionStatus: Switch
}

export interface CircleApplication extends Person {
  job: string
  /** The reason given; may be empty. */
  content: string
  memberType: CircleMemberType
  /** Once answered: 1 agreed, anything else refused; the reverse of the answer's own `type`. Before, it says nothing. */
  state: number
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

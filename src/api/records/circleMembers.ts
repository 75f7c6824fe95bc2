import type { CircleMemberType } from './circle'
import type { Person, PersonRow } from './people'
import type { Switch, VipLevel } from './user'

export interface CircleMemberItem extends Omit<PersonRow, 'collectionStatus' | 'distance' | 'registerEntranceType'> {
  /** The owner's note on this member; may be empty. */
  label: string
  memberType: CircleMemberType
  /** Has answered the join form. */
  isJoinInfo: Switch
  /** Whether the viewer has collected this member's card. */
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

/** A member's place among those who brought others in. */
export interface InviteRankItem extends Person {
  job: string
  importUserNum: number
}

/** A member's sign-ins: the latest, and how many there are. */
export interface CircleSigninItem extends Person {
  /** As in 2024-03-05 08:30:00. */
  signinTime: string
  num: number
}

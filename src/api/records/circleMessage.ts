/** 0 text, 1 voice, 2 video, 3 place, 4 picture, 5 shop card, 6 join notice, 7 system text, 8 luck draw. */
export type CircleMessageType = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8

/** The sender's role in the chat room, 0 member, 1 owner, 2 manager: not the codes of `CircleMemberType`. */
export type CircleSenderRole = 0 | 1 | 2

/** A message of a community's chat room. Texts name their sender by other fields than the rest. */
export type CircleMessage = {
  id: number
  userId: number
  face: string
  /** The text, the file's address, or the JSON text of a `CircleShopCard`, `CircleJoinNotice` or `CircleLuckDraw`. */
  content: string
  /** In milliseconds. */
  messageCreateTime: number
} & (
  | { type: 0; name: string; memberType: CircleSenderRole }
  | ({ userName: string; isManager: CircleSenderRole } & (
      { type: 1 | 2; /** In seconds. */ time: number } | { type: 3 | 4 | 5 | 6 | 7 | 8 }
    ))
)

export interface CircleShopCard {
  shopId: number
  shopName: string
  goodsCover: string[]
}

/** Type 1: somebody came in; type 2: anything else, told by `message`. */
export interface CircleJoinNotice {
  type: 1 | 2
  /** 0: came uninvited. */
  inviteUserId: number
  inviteUserName: string
  invitedUserId: number
  invitedUserName: string
  message: string
}

export interface LuckDrawWinner {
  face: string
  userName: string
  phone: string
  /** The prize. */
  ranking: string
  /** How many have won it. */
  winNumber: number
}

export interface CircleLuckDraw {
  /** Whose message it counts as, if anyone's. */
  invitedUserId?: number
  /** The prize. */
  ranking: string
  winUserlist: { face: string; userName: string; phone: string }[]
}

/** What both sides of a facility speak of. */

/** 1 granted, 0 refused this time, -1 refused for good. */
export type PermissionAnswer = 1 | 0 | -1

export interface WeChatProfile {
  nickName: string
  avatarUrl: string
}

/** A phone number under seal, for the backend alone to open. */
export interface SealedPhone {
  encryptedData: string
  iv: string
}

/** WeChat as the phone's share services offer it. */
export interface WeChatShare {
  launchMiniProgram(target: { id: string; path: string; type: number }): void
}

export interface Video {
  signature: string
  videoPath: string
  fileName: string
}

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

export interface ScanOptions {
  /** No pictures from the album. */
  onlyFromCamera?: boolean
  scanType?: ('qrCode' | 'barCode')[]
}

export interface Contact {
  name: string
  phone: string
  company?: string
}

/** In degrees, by WGS 84. */
export interface Position {
  latitude: number
  longitude: number
}

export interface Recording {
  stop(): void
  /** What was recorded, once it is stopped. Fails with `isRefused` where the app may not use the microphone. */
  sound: Promise<{ file: string; seconds: number }>
}

export interface CompressOptions {
  /** 1 to 100. */
  quality?: number
  compressedWidth?: number
  compressedHeight?: number
}

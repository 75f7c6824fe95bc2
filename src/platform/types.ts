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

/** In bytes and pixels. */
export interface PictureFile {
  path: string
  size: number
  width: number
  height: number
}

/** What the phone's server tells while it runs. */
export interface FtpEvents {
  /** The phone's own address. */
  address(ip: string): void
  /** A camera has logged in. */
  login(): void
  /** The path lies below the server's root. */
  received(picture: PictureFile): void
}

export interface FtpAccess {
  port: string
  userName: string
  password: string
}

/** How a copy of a picture is made. */
export interface CopyOptions {
  /** 0 to 1. */
  quality: number
  targetWidth?: number
  targetHeight?: number
}

type Handle = number | string

/** 0: the data is there. */
export interface CameraAnswer<Data> {
  code: number
  data?: Data
}
type Hear<Data = unknown> = (answer: CameraAnswer<Data>) => void

export interface ShotFacts {
  imageName: string
  captureDate: string
  size: number
  width: number
  height: number
  /** The thumbnail. */
  path: string
}

/** A camera on the phone's cable. It answers later, one thing at a time. */
export interface UsbCamera {
  /** 0: there is a camera; 2 or 7: it has gone. */
  setCameraStatesCallback(hear: Hear): void
  /** 100: ready to import; 101: a new photo; 103: a photo can be read; -103: none can. */
  setReadThumbnailEventCallback(hear: Hear<Handle>): void
  /** Photos are read into a folder of this name. */
  setSaveDirectory(name: string, done: () => void): void
  setReadBigPhotoCallback(hear: Hear<PictureFile & { handler: Handle }>): void
  setSonyNewPhotoCallback(hear: Hear<ShotFacts & { handle: Handle; originalUrl: string }>): void
  /** 100001: it can't be read. */
  getThumbnail(handle: string, hear: Hear<ShotFacts & { handler: Handle }>): void
  getBigPhoto(from: -1, handle: string, done: () => void): void
  getAllPhotoHandle(): Handle[]
  getConnected(): boolean
  initSDK(ready: () => void): void
  releaseSdk(done: () => void): void
  clearCache(done: () => void): void
  getSonyAutouploadStatus(hear: Hear<boolean>): void
  setSonyAutouploadStatus(isOn: 0 | 1, done: () => void): void
}

import type { Switch } from './user'

/** 0 everyone, 1 the owner alone, 2 whoever knows the password. */
export type AlbumPrivacyStatus = 0 | 1 | 2

/** -1 no live, 0 live, 1 and 3 paused, 2 ended. */
export type AlbumLiveStatus = -1 | 0 | 1 | 2 | 3

/** 0 grid, 1 waterfall, 2 timeline. */
export type AlbumPhotoLayout = 0 | 1 | 2

export interface Album {
  id: number
  /** The owner. */
  userId: number
  userName: string
  userFace: string
  title: string
  describes: string
  coverImg: string
  province: string
  city: string
  area: string
  /** The day of the event, with 00:00:00 behind it. */
  activityTime: string
  createTime: string
  privacyStatus: AlbumPrivacyStatus
  /** For the owner's form alone, which sends it back as it came; not every backend tells it. */
  albumPassword?: string
  /** 1: the event has ended and nothing can be uploaded any more. */
  status: number
  /** What the viewer may do here: 1 and 2 upload, whoever has another role or none only looks. */
  identity: number
  totalBrowseNum: number
  /** Photos that visitors see. */
  openNum: number

  liveStatus: AlbumLiveStatus
  streamName: string
  /** The running live. */
  playUrl: string
  /** The recorded live; empty: none. */
  videoUrl: string
  videoId: number
  /** What the players show before they play; the album's own cover is `coverImg`. */
  cover: string

  defaultPhotoLayout: AlbumPhotoLayout
  /** An entry of the bucket's `skin.json`. */
  skinId: number
  startPageStatus: Switch
  /** JSON text of a `LaunchStyle`; null or the text "null": none. */
  startPageData?: string | null
  /** The owner's card below an opened photo. */
  photoInfoAdvertsStatus?: Switch
  /** The bar through which visitors reach the owner. */
  bottomSuspensionStatus: Switch
  bottomSuspensionText: string
  /** 1: new photos go to the retouchers before visitors see them. */
  retouchingMode: Switch
}

export type AlbumListItem = Pick<
  Album,
  'id' | 'userId' | 'title' | 'coverImg' | 'activityTime' | 'totalBrowseNum' | 'privacyStatus'
>

/** What the owner fills in: the password with `privacyStatus` 2 alone, `startPageData` where the launch page is on. */
export interface AlbumForm {
  /** URI-encoded. */
  title: string
  describes: string
  coverImg: string
  province: string
  city: string
  area: string
  activityTime: string
  privacyStatus: AlbumPrivacyStatus
  albumPassword?: string
  skinId: number
  startPageStatus: Switch
  startPageData?: string | null
}

/** The page that an album can open with. */
export interface LaunchStyle {
  /** Empty: the default picture. */
  url: string
  startPageStatus: boolean
  animated: boolean
  /** Pixels between the button and the lower edge; older styles have "px" behind the number. */
  bottom: string
  backgroundColor: string
  /** 0 by the button, 1 after a countdown, 2 either way. */
  enterMode: 0 | 1 | 2
  /** 0 pill, 1 across the whole width, 2 square corners. */
  btnStyle: 0 | 1 | 2
  /** Opacity in percent; older styles have "%" behind the number. */
  transparent: string
}

export interface AlbumPhoto {
  id: number
  albumId: number
  /** In full size; a watermark may follow behind "?watermark". */
  url: string
  /** What thumbnails are made from, where it isn't the photo itself. */
  bizUrl?: string
  width: number
  height: number
  createTime: string
  /** 0 public, 1 hidden. */
  isOpen: 0 | 1
  topStatus: Switch
  isRetouching: Switch
  /** The file's name on the phone or camera; empty where it wasn't told. */
  originalName: string
  /** The size of the file, as it is shown. */
  imgSize: string
  praiseNum: number
}

export interface AlbumPhotoInfo extends AlbumPhoto {
  praiseStatus: Switch
  faceList?: { id: number; url: string }[]
  /** 1: opening it counted as a view of the album. */
  thisAddBrowseNumStatus: Switch
}

/** A photo that already lies in the bucket, on its way into an album. */
export interface UploadedPhoto {
  url: string
  /** In bytes. */
  size: number
  width: number
  height: number
  fileName?: string
  captureTime?: string
}

/** 1 the phone, 2 a camera. */
export type UploadSource = 1 | 2

export interface AlbumGroup {
  id: number
  name: string
  cover: string
  /** The place among the album's groups. */
  sorts: number
}

export interface PackTask {
  id: number
  createTime: string
  expireTime: string
  /** The chosen contents, as they are shown. */
  dataType: string
  /** 0 packing, 1 ready, 2 failed. */
  status: 0 | 1 | 2
  extractedUrl: string
  extractedCode: string
}

export interface PackContent {
  /**
   * Live photos without watermark: 3 public, 4 hidden. Retouched ones: 5 public, 6 hidden.
   * Originals: 7 public, 8 hidden.
   */
  conditionType: 3 | 4 | 5 | 6 | 7 | 8
  /** 0 for originals, which are packed for the whole album. */
  groupId: number
}

export interface AlbumWatermark {
  id: number
  url: string
  gravity: 'northwest' | 'north' | 'northeast' | 'center' | 'southwest' | 'south' | 'southeast'
  /** Pixels from the sides that `gravity` names. */
  dx: number
  dy: number
  /** Size in percent. */
  spcent: number
  /** Opacity in percent. */
  dissolve: number
  /** 0 once, 1 tiled over the whole photo. */
  batch: 0 | 1
  /** How far tiles are turned; 100 is a full turn. */
  degree: number
  /** 0 in use, 1 switched off. */
  disableStatus: 0 | 1
}

/** Someone who helps with an album or an activity, or could be asked to. */
export interface PersonnelUser {
  userId: number
  face: string
  userName: string
}

type Hue = 'orange' | 'red' | 'yellow' | 'blue' | 'green' | 'magenta' | 'aqua' | 'violet'

type PictureParam =
  | 'bright_low_dark_image_flag'
  | 'highpass_background_coef'
  | 'highpass_body_coef'
  | 'background_detain_alpha'
  | 'awb_norm_coef'
  | 'awb_pure_coef'
  | 'exposure_norm_coef'
  | 'exposure_pure_coef'
  | 'dehaze_coef'
  | 'radio'
  | `hsl_${'sat' | 'luma' | 'hue'}_${Hue}`
  | 'saturability'
  | 'constrast'
  | 'highlight'
  | 'whiteness'
  | 'blackness'
  | 'temperature'
  | 'vibrance'
  | 'exposure'
  | 'sharpness'
  | 'hue'
  | 'shadow'
  | 'slim'
  | 'slim_hand'
  | 'slim_leg'
  | 'slim_waist'
  | 'lengthen'

type PersonParam =
  | 'face_beauty_alpha'
  | 'face_restore_alpha'
  | 'fleck_clean_flag'
  | 'black_head_clean_flag'
  | 'remove_pouch'
  | 'double_chin'
  | 'nevus_removal_flag'
  | 'body_dullness_remove_alpha'
  | 'skin_red_alpha'
  | 'skin_white_alpha'
  | 'skin_hdr_alpha'
  | 'smooth_face_skin_alpha'
  | 'smooth_not_face_skin_alpha'
  | 'face_balance_alpha'
  | 'skin_balance_alpha'
  | 'white_teeth'
  | 'teeth_beauty'
  | 'lipstick_deepen'
  | 'highlight_alpha'
  | 'bright_eye'
  | 'eyebrow_deepen'
  | 'eyeshadow_deepen'
  | 'shadow_light'

/** A person's values are five, joined by ",": for men, women, children, old men and old women. */
export type AiRetouchingParams = Record<PictureParam, number | string> & Record<PersonParam, string>

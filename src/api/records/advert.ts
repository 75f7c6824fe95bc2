import type { Yuan } from '@/lib/money'

/** 0 all, 1 running, 2 ended, 3 under review, 4 rejected. */
export type AdvertTab = 0 | 1 | 2 | 3 | 4

/** 0 in the feed, 1 in a pop-up, 2 for goods. */
type Subject =
  | { advertType: 0 | 1; imgList?: string[] }
  | { advertType: 2; goodsId: number; coverImage: string; goodsTitle: string; preferentialPrice: Yuan }

export type Advert = Subject & {
  id: number
  region: string
  content: string
  /** 0 under review, 1 approved, 2 rejected. */
  examineStatus: 0 | 1 | 2
  examineRefuseContent?: string
  /** Once approved: 0 waiting, 1 running, 2 ended. */
  launchStatus: 0 | 1 | 2
  /** Exposures so far, and those paid for. */
  currentExposureNum: number
  packageExposureNum: number
}

/** A rejected advert, to be mended. */
export interface AdvertInfo {
  advertType: Advert['advertType']
  content: string
  /** One picture's address. */
  imgs: string
  /** The package's place in the list of packages, from 1. Goods have none. */
  packageId?: number
}

export interface AdvertViewer {
  face: string
  userName: string
  createTime: string
}

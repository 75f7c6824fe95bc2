import type { Yuan } from '@/lib/money'
import type { Id, Switch } from './user'

/** 0 free, 1 all but the first four videos charged, 2 all charged. One payment opens the whole course. */
export type CourseChargeType = 0 | 1 | 2

/** A series of videos in a community. `lib/association/watchedCourse.ts` has it for whoever watches. */
export interface Course {
  circleId: Id
  title: string
  describe: string
  cover: string
  chargeType: CourseChargeType
  chargeMoney: Yuan
  /** As a `CourseNode`, but for the name of the address. */
  courseNodes: { title: string; cover: string; url: string; time: string; videoFileId: string }[]
  /** Pays for the course. */
  orderToken: string
  /** 0: the viewer hasn't bought it; its owner may watch all the same. */
  isWatch: number
  /** The owner recommends it. */
  isExtension: Switch
}

/** One video of a course, as it is sent. */
export interface CourseNode {
  title: string
  cover: string
  video: string
  /** As in 00:03:20. */
  time: string
  videoFileId: string
}

export interface CourseListItem {
  id: number
  title: string
  cover: string
  videoNum: number
}

export interface CourseComment {
  id: number
  userId: number
  userName: string
  userFace: string
  content: string
  /** Whom it answers; empty: nobody. */
  callUserName: string
  createTime: string
}

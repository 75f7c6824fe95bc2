import type { CourseChargeType, CourseNode } from '@/api/records/course'
import type { Id } from '@/api/records/user'
import { need } from '@/composables/useAction'

export const chargeTypes: { id: CourseChargeType; type: string }[] = [
  { id: 0, type: '全部免费' },
  { id: 1, type: '前四个视频免费，后面收费' },
  { id: 2, type: '全部收费（一次性收）' },
]

/** A course as its form holds it. */
export interface CourseDraft {
  title: string
  describe: string
  cover: string
  chargeType: CourseChargeType
  /** What the form says of it. */
  chargeText: string
  chargeMoney: string | number
  videos: CourseNode[]
}

/** The course as it is sent, or what it lacks. */
export function finished({ title, describe, cover, chargeType, chargeMoney, videos }: CourseDraft, circleId: Id) {
  need(title, '请填写系列标题')
  need(describe, '请填写视频描述')
  need(cover, '请选择系列封面图')
  need(videos.length, '请添加视频')
  need(
    videos.every((video) => video.title),
    '请填写视频标题',
  )
  return {
    circleId,
    title,
    describe,
    cover,
    chargeType,
    courseNodes: JSON.stringify(videos),
    ...(chargeType && { chargeMoney }),
  }
}

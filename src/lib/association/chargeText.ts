import type { CourseChargeType } from '@/api/records/course'

const texts = ['全部免费', '前4个视频免费，后面收费（一次性收）', '全部收费（一次性收）']

/** How a published course charges, in words. */
export const chargeText = (type: CourseChargeType) => texts[type] ?? texts[2]

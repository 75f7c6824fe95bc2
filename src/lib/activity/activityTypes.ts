import type { ActivityType } from '@/api/records/activity'

/** What kinds of activities there are. A form names one by its place here. */
export const activityTypes: { value: ActivityType; text: string }[] = [
  { value: 1, text: '活动推荐' },
  { value: 2, text: '精选活动' },
  { value: 3, text: '人气排行' },
  { value: 4, text: '活动直播' },
  { value: 5, text: '教育培训' },
  { value: 6, text: '聚会娱乐' },
  { value: 7, text: '商业活动' },
  { value: 100, text: '其他' },
]

/** The place of a kind; what isn't known stands with the first. */
export const placeOfType = (type: number) =>
  Math.max(
    0,
    activityTypes.findIndex(({ value }) => value === type),
  )

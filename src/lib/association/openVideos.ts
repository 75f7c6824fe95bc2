import type { CourseChargeType } from '@/api/records/course'

/** So many videos are free where the rest is sold. */
const freeVideos = 4

/** Whether everybody may watch the video at this place of a course, from 0 on. */
export const isFree = (chargeType: CourseChargeType, place: number) =>
  chargeType === 0 || (chargeType === 1 && place < freeVideos)

/** The videos of a course in their order. Of those that the viewer has yet to buy, `hidden` stands for what leads there. */
export const openVideos = <Video extends object>(
  videos: Video[],
  { chargeType, isOwn }: { chargeType: CourseChargeType; isOwn: boolean },
  hidden: Partial<Video>,
) => videos.map((video, place) => (isOwn || isFree(chargeType, place) ? video : { ...video, ...hidden }))

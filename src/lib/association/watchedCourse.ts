import { getCircleDetails, getCourseInfo } from '@/api/circle-service'
import type { Id } from '@/api/records/user'
import { lastCircle } from './lastCircle'
import { openVideos } from './openVideos'

/** A course to watch. Backends may send the address of each video: who has yet to buy it gets none. */
export async function watchedCourse(courseId: Id) {
  const answer = await getCourseInfo({ courseId })
  if (answer.code !== 0) return answer
  const { circleId, chargeType, isWatch, courseNodes } = answer.data
  const isOwn = !chargeType || Boolean(isWatch) || (await isOwnCircle(circleId))
  return {
    ...answer,
    data: { ...answer.data, courseNodes: openVideos(courseNodes, { chargeType, isOwn }, { url: '' }) },
  }
}

/** Notices lead here past the community. */
async function isOwnCircle(circleId: Id) {
  const circle = lastCircle(circleId) ?? (await getCircleDetails({ circleId })).data
  return circle?.memberType === 1
}

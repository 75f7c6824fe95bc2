import { reactive } from 'vue'
import { accepted, isPassing } from '@/api/accepted'
import { addAlbumPhoto } from '@/api/album-service'
import type { Id } from '@/api/records/user'
import { tell } from '@/app/events'
import { preparePicture, type ChosenPicture } from '@/lib/media/preparePicture'
import { newSending, send, type Sending } from '@/lib/media/sending'
import { showTipsModel } from '@/lib/tips'
import { useMe } from '@/store/me'
import { hasSpace, tellRefusedPhotos } from './spaceGate'

interface Destination {
  albumId: number
  groupId: Id
}

/** The pictures that somebody has picked in one go, on their way into one group of an album. */
export interface UploadJob extends Destination {
  userId?: number
  /** How many still have to be compressed. */
  unprepared: number
  /** How many had to be left out. */
  unreadable: number
  pictures: Sending[]
  hasRoom: boolean
  isRunning: boolean
}

/** All picks that aren't in their album yet. They go on while their page scrolls, is covered or left. */
const jobs = reactive(new Set<UploadJob>())

export const jobsFor = (albumId: number) =>
  [...jobs].filter((job) => job.albumId === albumId && job.userId === useMe().id)

export async function uploadPicked(to: Destination, chosen: ChosenPicture[]) {
  if (!chosen.length) return
  const job = reactive<UploadJob>({
    ...to,
    userId: useMe().id,
    unprepared: chosen.length,
    unreadable: 0,
    pictures: [],
    hasRoom: false,
    isRunning: true,
  })
  jobs.add(job)
  const prepared = await Promise.allSettled(chosen.map((one) => preparePicture(one).finally(() => job.unprepared--)))
  job.unreadable = prepared.filter(({ status }) => status === 'rejected').length
  if (job.unreadable) showTipsModel(`${job.unreadable}张图片无法读取`)
  job.pictures = prepared.flatMap((one) => (one.status === 'fulfilled' && one.value ? newSending(one.value) : []))
  if (job.pictures.length) await run(job)
  else jobs.delete(job)
}

/** Does what is left to do. What fails waits for the user, who can start it again. */
export async function run(job: UploadJob) {
  job.isRunning = true
  try {
    const size = job.pictures.reduce((sum, { picture }) => sum + picture.size, 0)
    job.hasRoom ||= await hasSpace(job.albumId, size)
    if (!job.hasRoom) return void jobs.delete(job)
    await Promise.all(job.pictures.filter(({ url }) => !url).map(send))
    if (job.pictures.every(({ url }) => url)) await register(job)
  } catch (failure) {
    tellRefusedPhotos(failure as { code?: number })
    if (!job.hasRoom && !isPassing(failure as { code?: number })) jobs.delete(job)
  } finally {
    job.isRunning = false
  }
}

/** All at once. The album takes each `url` once: where the answer was lost, the same is sent again. */
async function register(job: UploadJob) {
  const photos = job.pictures.map(({ url, picture: { size, width, height } }) => ({ url, size, width, height }))
  const { albumId: id, groupId, userId } = job
  // Nobody enters what another user of this phone has picked: it waits until they are back.
  if (userId !== useMe().id) return
  await accepted(addAlbumPhoto({ id, groupId, uploadSource: 1, photos: JSON.stringify(photos) }))
  tell('refreshData')
  jobs.delete(job)
  // Those that wait for a retoucher don't show on the wall.
  showTipsModel(job.unreadable ? `上传成功，${job.unreadable}张图片无法读取` : '上传成功')
}

/** Gives up what didn't get into the bucket, and enters the rest. */
export function giveUp(job: UploadJob) {
  const sent = job.pictures.filter(({ url }) => url)
  const isAllSent = sent.length === job.pictures.length
  if (isAllSent || !sent.length) return void jobs.delete(job)
  job.pictures = sent
  return run(job)
}

/*
 * Plays the retouching of photos: a backstage action marks a whole album as done, and two calls
 * make a preview of one picture. The first call only stores the settings and returns the id of the
 * task. The second answers null until 8 seconds have passed, and the picture is worked out when
 * somebody asks after that. The result's address is chosen at the start, so asking again finds the
 * finished file.
 */
import { randomUUID } from 'node:crypto'
import { existsSync } from 'node:fs'
import { writeFile } from 'node:fs/promises'
import { aiRetouchingPreview, getAiRetouchingPreviewResult } from '@/api/album-service'
import type { AiRetouchingParams } from '@/api/records/album'
import { atMost } from '@/lib/atMost'
import { backstage } from '../backstage'
import { answerUser } from '../call'
import { checked, is, type Check } from '../checks'
import { opened } from '../pictures'
import { Refusal } from '../reply'
import { pathOf } from '../uploads'
import { now, table } from '../world'
import { albums } from './albums'
import { photosOf } from './photos'

backstage('retouch', '修完相册的照片', { albumId: '相册编号' }, ({ albumId }) => {
  for (const photo of photosOf(albums.existing(albumId))) {
    if (photo.isRetouching) continue
    photo.isRetouching = 1
    // Only photos that were hidden to wait for this are opened; one that its owner has hidden
    // stays hidden.
    if (photo.waits) Object.assign(photo, { isOpen: 0, waits: 0 })
  }
})

/** From -1 to 1. */
const share: Check<number> = (value) => Math.max(-100, Math.min(100, Number(value) || 0)) / 100

/** What a picture library can do; faces and bodies stay as they are. */
const look = {
  bright_low_dark_image_flag: is.oneOf([0, 1]),
  highpass_background_coef: share,
  highpass_body_coef: share,
  exposure_norm_coef: share,
  exposure_pure_coef: share,
  dehaze_coef: share,
  saturability: share,
  constrast: share,
  highlight: share,
  whiteness: share,
  blackness: share,
  temperature: share,
  vibrance: share,
  exposure: share,
  sharpness: share,
  hue: share,
  shadow: share,
} satisfies { [Name in keyof AiRetouchingParams]?: Check<number> }
type Look = Record<keyof typeof look, number>

const previews = table<{ id: number; userId: number; url: string; result: string; look: Look; time: number }>(
  'retouchingPreviews',
  '该任务已过期',
)

/** So long the result is empty. */
const duration = 8000

answerUser(aiRetouchingPreview, (fields, user) => {
  const { url, aiRetouchingAllParamsDto } = checked(fields, {
    url: is.file,
    aiRetouchingAllParamsDto: is.record<Look>(look),
  })
  // Each user has one preview at a time, so a new one makes the id of the former invalid.
  previews.where('userId', user.id).forEach(previews.remove)
  const result = `bucket://${randomUUID().replaceAll('-', '')}.jpg`
  return previews.add({ userId: user.id, url, result, look: aiRetouchingAllParamsDto, time: now() }).id
})

answerUser(getAiRetouchingPreviewResult, ({ taskId }, user) => {
  const { userId, time, url, result, look } = previews.existing(taskId)
  // The same words as for a task that doesn't exist, so the answer doesn't tell that the id
  // belongs to somebody else.
  if (userId !== user.id) throw new Refusal('该任务已过期')
  if (now() < time + duration) return null
  // The work runs later, in the returned function. The copy keeps its settings apart from the
  // stored row.
  const wanted = { ...look }
  return async () => {
    await oneByOne(() => retouch(pathOf(url), pathOf(result)!, wanted))
    return result
  }
})

/** A photo in full size takes a hundred megabytes. */
const oneByOne = atMost(1)

async function retouch(source: string | undefined, target: string, look: Look) {
  // Requests for the same task queue up behind each other, so the later one finds the file here
  // and does no work twice.
  if (existsSync(target)) return
  if (!source) throw new Refusal('图片不存在')
  // Settings arrive as -1 to 1. An exposure of 0.5 alone gives a light of 0.5 and a brightness of
  // 1 + 0.5 * 0.6 = 1.3.
  const light = look.exposure + (look.exposure_norm_coef + look.exposure_pure_coef) / 2
  const tones = look.highlight + look.shadow + look.whiteness + look.blackness
  // The offset given to `linear` keeps middle grey in place: at a contrast of 1.5 it is -64, so
  // 128 stays 128 while 200 becomes 236.
  const contrast = 1 + look.constrast / 2 + look.dehaze_coef / 4
  const warmth = look.temperature / 5
  const sharpness = look.sharpness + (look.highpass_background_coef + look.highpass_body_coef) / 2

  const picture = opened(source)
    .resize({ width: 2000, height: 2000, fit: 'inside', withoutEnlargement: true })
    .flatten({ background: '#ffffff' })
    .toColourspace('srgb')
    .modulate({
      brightness: Math.max(0.2, 1 + light * 0.6 + tones * 0.15),
      saturation: Math.max(0, 1 + look.saturability + look.vibrance / 2),
      hue: Math.round(look.hue * 45),
    })
    .recomb([
      [1 + warmth, 0, 0],
      [0, 1, 0],
      [0, 0, 1 - warmth],
    ])
    .linear(contrast, 128 * (1 - contrast))
  // These methods change `picture` itself, so their results needn't be assigned.
  if (look.bright_low_dark_image_flag) picture.normalise()
  if (sharpness > 0) picture.sharpen({ sigma: 1 + sharpness * 2 })
  // Less sharpness means more blur: -0.5 gives 0.3 + 1.5 = 1.8.
  if (sharpness < 0) picture.blur(0.3 - sharpness * 3)
  const retouched = await picture
    .jpeg({ quality: 85 })
    .toBuffer()
    .catch(() => {
      throw new Refusal('无法处理该照片')
    })
  // Written only once the whole picture is converted. A failure before leaves no file behind that
  // the check at the top would take for a result.
  await writeFile(target, retouched)
}

/*
 * Runs the two preview calls on real files in the uploads folder and measures the result with
 * sharp. The clock is moved past the 8 seconds that a preview takes; the picture is made only when
 * its result is asked for, so errors in it show up there and not when the task is created.
 */
import { writeFileSync } from 'node:fs'
import sharp from 'sharp'
import { beforeEach, expect, test } from 'vitest'
import { aiRetouchingPreview, getAiRetouchingPreviewResult } from '@/api/album-service'
import type { AiRetouchingParams } from '@/api/records/album'
import { caller } from '../testCaller'
import { openUploads, pathOf } from '../uploads'
import { moveClock, now } from '../world'
import { openTestWorld } from '../worlds'

beforeEach(() => {
  openTestWorld()
  openUploads()
})

const url = 'bucket://demo/photos/coffee.jpg'
const lightOf = async (address: string) => {
  const { channels } = await sharp(pathOf(address.replace(/^.*\/bucket\//, 'bucket://'))).stats()
  return channels.slice(0, 3).reduce((sum, { mean }) => sum + mean, 0) / 3
}

test('a preview takes its time, shows what was set, and is its owner’s alone', async () => {
  const user = caller('13800000001')
  // The text "50" becomes a share of 0.5 and a brightness of 1.3, well above the factor of 1.1
  // expected below.
  const looks = { exposure: '50', bright_low_dark_image_flag: 0 } as AiRetouchingParams
  const { data: taskId } = await user(aiRetouchingPreview, { url, aiRetouchingAllParamsDto: looks })
  expect((await user(getAiRetouchingPreviewResult, { taskId })).data).toBeNull()

  moveClock(now() + 10_000)
  expect((await caller('13800000002')(getAiRetouchingPreviewResult, { taskId })).code).not.toBe(0)
  const { data: result } = await user(getAiRetouchingPreviewResult, { taskId })
  expect(await lightOf(result!)).toBeGreaterThan((await lightOf(url)) * 1.1)
})

test('no SVG that is named like a photo brings in another file', async () => {
  const user = caller('13800000001')
  const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><image href="hidden.png"/></svg>'
  writeFileSync(pathOf('bucket://1app1.png')!, svg)
  const { data: taskId } = await user(aiRetouchingPreview, {
    url: 'bucket://1app1.png',
    aiRetouchingAllParamsDto: { bright_low_dark_image_flag: 0 } as AiRetouchingParams,
  })
  moveClock(now() + 10_000)
  expect((await user(getAiRetouchingPreviewResult, { taskId })).message).toBe('无法处理该照片')
})

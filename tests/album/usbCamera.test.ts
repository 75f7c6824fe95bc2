import type { Page } from '@playwright/test'
import type { CableEvent } from '../../src/platform/devices'
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'album' })

/**
 * The plugged state is set before the event is told, so whoever asks the camera on hearing it gets
 * the new state.
 */
const cable = (page: Page, event: CableEvent) =>
  page.evaluate((what) => {
    const { camera } = window.devices!
    camera.isPlugged = what !== 'out'
    camera.tell(what)
  }, event)

test('a camera whose cable comes out delivers the rest later, and nothing twice', async ({ page, signIn, address }) => {
  await signIn()
  await page.addInitScript((picture) => {
    // Of the 24 photos number 20 is broken, so 23 can be delivered.
    const card = Array.from({ length: 24 }, (_, place) => ({
      name: `DSC_${place}.JPG`,
      url: picture,
      size: 9000,
      width: 1200,
      height: 800,
      captureTime: `2026:06:01 10:00:${place}`,
      isBroken: place === 20,
    }))
    window.devices = { camera: { isPlugged: false, sendsAtOnce: false, card, tell() {} }, ftpFails: false }
  }, `${address}bucket/demo/event/01.jpg`)
  await page.goto('#/pages/album/albumUpload?id=1001&groupId=0&name=现场')
  await seen(page, '初始化成功').waitFor()

  const uploadAll = async () => {
    await tap(page, '一键上传')
    await tap(page, '确定')
    await expect(seen(page, '未上传：0')).toBeVisible()
  }
  await cable(page, 'in')
  await tap(page, '确定')
  await expect(seen(page, '图片加载中')).toBeVisible()
  // The latest photos come first, and one of them can't be read.
  await expect(seen(page, 'DSC_19.JPG')).toBeVisible()
  // Number 19 comes after the broken 20 in the order of loading, so its appearance shows that the
  // broken one didn't stop the rest. The cable comes out while older photos are still to come.
  await cable(page, 'out')
  await expect(seen(page, '相机未连接')).toBeVisible()
  await expect(seen(page, '图片加载中')).toBeHidden()
  await uploadAll()

  await cable(page, 'in')
  await tap(page, '确定')
  // 24 on the card less the broken one.
  await expect(seen(page, '相机本地：23')).toBeVisible()
  await expect(seen(page, '图片加载中')).toBeHidden()
  await uploadAll()
  // The link stands above the photos, which say the same.
  await seen(page, '已上传').first().click()
  await expect(page).toHaveURL(/albumUploadFinish/)
  // A photo delivered twice would raise the count above 23, a lost one would lower it.
  await expect(page.getByText(/DSC_\d+\.JPG/).filter({ visible: true })).toHaveCount(23)
})

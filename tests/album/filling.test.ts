/*
 * Makes an album and a group, then uploads photos while the connection fails in two different
 * ways. The failures add up on the page until one retry sends them all, after which the counts
 * show whether a photo came in twice or into the wrong group. Each failure is undone before the
 * next step, since a route stays in force until it is removed.
 */
import type { Page } from '@playwright/test'
import type {} from '../../src/platform/virtualPhone'
import { expect, fill, seen, tap, test } from '../phone'

/** Taps what opens the phone's pictures, and chooses these. */
async function pick(page: Page, text: string, ...files: string[]) {
  // Listening has to begin before the tap, which opens the chooser.
  const chooser = page.waitForEvent('filechooser')
  await tap(page, text)
  await (await chooser).setFiles(files.map((file) => `backend/bucket/demo/${file}.jpg`))
}

async function upload(page: Page, group: string, ...files: string[]) {
  await tap(page, '本地上传')
  await tap(page, group)
  await pick(page, '确定', ...files)
}

test('an album is made and gets its groups; photos picked on the move come in once, each into its own', async ({
  page,
  signIn,
}) => {
  await signIn()
  await page.goto('#/pages/album/createAlbum')
  await fill(page, '请输入相册标题~', '春茶开采')
  await fill(page, '请输入相册描述~', '第一天')
  await pick(page, '上传封面图', 'photos/lake')
  await tap(page, '所在位置')
  await tap(page, '确定')
  await page.locator('.sar-popout-input__seal').click()
  await page.locator('.sar-popout', { hasText: '活动时间' }).getByText('确定').click()
  await tap(page, '发布相册')
  await expect(seen(page, '发布成功！')).toBeVisible()
  await expect(page).toHaveURL(/pages\/index\/index/)

  await page.goto('#/pages/album/grounpSet?id=1001')
  await expect(seen(page, '分组一')).toBeVisible()
  await tap(page, '添加照片分组')
  await pick(page, '上传封面图', 'photos/coffee')
  await fill(page, '请输入分组名', '晚宴')
  await tap(page, '保存')
  await expect(seen(page, '晚宴')).toBeVisible()

  await page.goto('#/pages/album/albumIndex?id=1001')
  await page.evaluate(() => window.virtualPhone.set({ os: 'ios' }))
  // The photos arrive, but not the answer.
  await page.route('**/addAlbumPhoto', async (route) => {
    // The request goes through to the backend first, and only then is the page's call broken off.
    // The page takes as failed what the backend has already received.
    await route.fetch()
    await route.abort()
  })
  await upload(page, '分组一', 'photos/lake', 'event/08')
  await expect(seen(page, '2张图片未上传成功')).toBeVisible()
  await page.unroute('**/addAlbumPhoto')
  // This pattern fits only addresses that end in `/bucket/`, so the upload itself fails while
  // pictures below that folder still load.
  await page.route('**/bucket/', (route) => route.abort())
  await upload(page, '晚宴', 'event/09')
  // The two from before and the one just refused.
  await expect(seen(page, '3张图片未上传成功')).toBeVisible()
  await page.unroute('**/bucket/')
  // Both routes are gone by now, so one retry deals with both kinds of failure, in two different
  // groups.
  await tap(page, '重新上传')
  await expect(seen(page, '重新上传')).toHaveCount(0)

  const photos = page.locator('img[src*="/bucket/"][src*="app"]').filter({ visible: true })
  // Adding the first two photos a second time would push this above 4.
  await expect(photos).toHaveCount(4)
  await tap(page, '晚宴')
  await expect(photos).toHaveCount(2)
})

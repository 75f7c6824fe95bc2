/*
 * Checks that an owner's changes to an album hold: for guests, for a launch page that is switched
 * off and on, and for fields that a form doesn't show but has to send back. The tests act through
 * the owner's pages; refusals and changes from elsewhere come from the staged backend or from a
 * rewritten answer.
 */
import type { Page } from '@playwright/test'
import { expect, fill, seen, sentTo, tap, test } from '../phone'

test.use({ world: 'album' })

/**
 * Hidden pages can stay in the document, so invisible pictures are left out of the count.
 */
const photos = (page: Page) => page.locator('img[src*="/event/"][src*="w/400"]').filter({ visible: true })

/** Taps "设置" on the first photo, then an entry of its sheet, which has the same words as the menu over the photos. */
async function set(page: Page, entry: string) {
  await seen(page, '设置').first().click()
  await tap(page, entry)
  // Waits for the sheet to go, or the next tap could hit an entry of it instead of the same words
  // on the page.
  await expect(page.locator('.uni-actionsheet')).toBeHidden()
}

test('what the owner hides, pins and deletes is so for the guests', async ({ page, signIn, address, browser }) => {
  await signIn()
  await page.goto('#/pages/album/albumManage?id=1001')
  await expect(seen(page, '已公开12张/共12张')).toBeVisible()
  await set(page, '取消公开')
  await expect(seen(page, '未公开')).toBeVisible()
  await expect(seen(page, '已公开11张/共12张')).toBeVisible()
  await set(page, '删除')
  // The first tap chose the entry in the sheet, this one confirms it. The photo deleted is the one
  // just hidden, so 11 of 12 becomes 11 of 11.
  await tap(page, '删除')
  await expect(seen(page, '已公开11张/共11张')).toBeVisible()

  await tap(page, '全部照片')
  await tap(page, '置顶')
  await expect(seen(page, '没有符合条件的照片')).toBeVisible()
  // Nothing is pinned, so the filter leaves an empty list. A second tap lifts it again before the
  // search.
  await tap(page, '置顶')
  await tap(page, '全部照片')
  await fill(page, '请输入照片编号', '1003')
  await tap(page, '搜索')
  await expect(photos(page)).toHaveCount(1)
  await set(page, '取消公开')

  const guest = await browser.newPage()
  await guest.goto(`${address}#/pages/album/albumIndex?id=1001`)
  // Of 12 photos one was deleted and number 1003 is hidden, which leaves 10.
  await expect(photos(guest)).toHaveCount(10)
  await guest.close()
})

test('a launch page that was switched off says so, and comes back as it was', async ({ page, signIn, backstage }) => {
  await signIn()
  const form = '#/pages/album/launchPageSet?id=1001'
  const toggle = page.getByLabel('开启启动页').filter({ visible: true })
  await page.goto('#/pages/album/albumManage?id=1001')
  await page.goto(form)
  // The colour 238, 85, 88 is #ee5558 in hexadecimal, which is looked for again at the end.
  await page.locator('[style*="238, 85, 88"]').filter({ visible: true }).click()
  await tap(page, '上传图片')
  await tap(page, '确定')
  await tap(page, '保存')
  await expect(page).not.toHaveURL(/launchPageSet/)
  await page.goto(form)
  await toggle.click()
  await expect(seen(page, '云相册进入方式')).toHaveCount(0)
  // The first save is refused, so the form has to stay open with its state for the second one.
  await backstage('next', { url: 'album-service/album/editStartPageData', code: 1, message: '请稍后再试' })
  await tap(page, '保存')
  await expect(seen(page, '请稍后再试')).toBeVisible()
  await tap(page, '保存')
  await expect(page).not.toHaveURL(/launchPageSet/)

  await page.goto(form)
  await expect(toggle).toBeVisible()
  await expect(seen(page, '云相册进入方式')).toHaveCount(0)
  // Switching it on again must bring back the saved colour and picture. With a picture in place
  // there is no prompt to upload one.
  await toggle.click()
  await expect(seen(page, '#ee5558')).toBeVisible()
  await expect(seen(page, '上传图片')).toHaveCount(0)
})

test('a new title costs an album neither its password nor its launch page, though the backend keeps only what is sent', async ({
  page,
  signIn,
}) => {
  await signIn()
  const launchPage = { startPageStatus: 1, startPageData: '{"url":""}' }
  let record: object = { ...launchPage, privacyStatus: 2, activityTime: '2026-05-30 00:00:00' }
  await page.route('**/getAlbumInfo', async (route) => {
    const response = await route.fetch()
    const answer = await response.json()
    // The record is spread last, so its password, once there is one, wins over the undefined,
    // which JSON leaves out. The variable is read at each request, so a later change reaches the
    // page without a new route.
    await route.fulfill({
      response,
      json: { ...answer, data: { ...answer.data, albumPassword: undefined, ...record } },
    })
  })
  await page.goto('#/pages/album/createAlbum?id=1001')
  await fill(page, '请输入相册标题~', '夏日茶会')
  await fill(page, '请输入相册描述~', '第一天')
  await tap(page, '确定修改')
  await expect(page.getByText('请先设置验证密码')).toBeVisible()

  // Another phone gave it one meanwhile.
  record = { ...record, albumPassword: 'green tea' }
  const sent = sentTo(page, 'editAlbum')
  await tap(page, '确定修改')
  // The page was loaded before the password existed, so it can only be sent if saving asks for the
  // album again.
  expect(await sent).toMatchObject({ title: encodeURI('夏日茶会'), ...record })
})

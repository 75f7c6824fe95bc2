/*
 * Checks what is handed to other apps when an album is shared, and that chosen photos survive a
 * failed collage. Shares don't leave the browser: the virtual phone records them as deeds, and the
 * tests compare the latest one. The link from the first part is then opened by a guest, who shares
 * the album in turn.
 */
import type { Page } from '@playwright/test'
import type {} from '../../src/platform/virtualPhone'
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'album' })

/**
 * The empty type import above is what makes window.virtualPhone known here; it brings no code
 * along.
 */
const shared = (page: Page) => page.evaluate(() => window.virtualPhone.deeds.map(({ details }) => details))

test('an album reaches everybody by a link that names its owner and who passes it on', async ({
  page,
  signIn,
  address,
  browser,
}) => {
  await signIn('13800000002')
  await page.goto('#/pages/album/albumIndex?id=1001')
  await tap(page, '分享')
  // The album belongs to 1001 and the one who shares it is 1002. A guest without an account has no
  // number to give, so the last link names 1001 twice.
  const values = 'id=1001&belongId=1001&recommendId=1002'
  const launchPage = `${address}#/pages/album/launchPage`
  const messages = [
    ['微信好友', { type: 5, miniProgram: { path: `/pages/index/index?pageType=29&${values}` } }],
    ['朋友圈', { scene: 'WXSceneTimeline', href: `${launchPage}?${values}` }],
    ['QQ', { provider: 'qq', href: `${launchPage}?pageType=29&${values}` }],
    ['微信链接', { type: 0, href: `${launchPage}?${values}`, summary: '春日茶会，现场照片直播@浙江省 湖州市' }],
  ] as const
  for (const [name, message] of messages) {
    await tap(page, name)
    // The deed is recorded some time after the tap, so the latest one is polled until it matches.
    await expect.poll(async () => (await shared(page)).at(-1)).toMatchObject(message)
  }

  const guest = await browser.newPage()
  await guest.goto(`${launchPage}?${values}`)
  await tap(guest, '进入相册')
  await expect(seen(guest, '热门')).toBeVisible()
  // Who has no account passes the album on in its owner's name.
  await tap(guest, '分享')
  await tap(guest, '微信链接')
  await expect
    .poll(async () => (await shared(guest)).at(-1))
    .toMatchObject({ href: `${launchPage}?id=1001&belongId=1001&recommendId=1001` })
  await guest.close()
})

test('photos stay chosen until their long picture is there', async ({ page }) => {
  await page.goto('#/pages/album/albumIndex?id=1001')
  await page.locator('.qviconjia').filter({ visible: true }).click()
  await tap(page, '拼图')
  await tap(page, '海报')
  // The third photo is chosen before the first, which makes two of the nine possible.
  for (const place of [2, 0]) await page.locator('.border-white').nth(place).click()
  const large = /imageView2\/0\/w\/1600/
  await page.route(large, (route) => route.abort())
  await tap(page, '确定拼图（2/9）')
  await expect(page.getByText('图片加载失败，请检查网络后重试')).toBeVisible()
  await page.unroute(large)
  // Nothing is chosen again after the failure, so the count of 2 shows that the choice was kept.
  await tap(page, '确定拼图（2/9）')
  await expect(page).toHaveURL(/longPicture/)
  await expect(seen(page, '保存到手机')).toBeVisible()
})

/*
 * Shares goods from a sheet and checks what reaches the phone, a network or the album. `openSheet`
 * loads the tryout, turns switches over and opens the sheet; taps on it then leave entries in
 * `window.virtualPhone.deeds`, which `deeds` and `shared` read back. Failures are set up through
 * `window.virtualPhone.set` or an aborted route, and have to be in place before the tap they
 * concern. Users sign in before the sheet is opened, since the links carry their number.
 */
import type { Page } from '@playwright/test'
import { expect, tap, test, tryout } from '../phone'

/** Opens the sheet on goods that 林晓岚 shares; `options` are the switches to turn over first. */
async function openSheet(page: Page, ...options: string[]) {
  await page.goto(tryout('shares'))
  // The switches are turned one after the other, before the sheet is opened, so that it opens with
  // them applied.
  for (const option of options) await page.getByText(option).locator('.sar-switch').click()
  await page.getByText('分享', { exact: true }).click()
}
const deeds = (page: Page) => page.evaluate(() => window.virtualPhone.deeds)
/**
 * Keeps the details of all deeds without looking at `what`; where a picture is saved as well,
 * `deeds` tells the kinds apart.
 */
const shared = async (page: Page) => (await deeds(page)).map(({ details }) => details)

/**
 * Goes into links that are compared as text, so the order of the parameters counts.
 */
const query = 'recommendUserId=1001&goodsId=7&shareUserId=1001'

test('every network gets the goods in its own form', async ({ page, signIn, address }) => {
  const goodsPage = `${address}#/pages/shop/otherGoodsDetail?${query}`
  await signIn()
  await openSheet(page)
  await tap(page, '微信好友')
  await tap(page, 'QQ')
  // Sharing may finish after the tap, hence the polling. Matching a list also demands its length,
  // so there must be two deeds, in the order of the taps.
  await expect
    .poll(() => shared(page))
    .toMatchObject([
      {
        provider: 'weixin',
        type: 5,
        miniProgram: { path: `/pages/index/index?pageType=1&${query}`, type: 2, webUrl: goodsPage },
      },
      { provider: 'qq', type: 0, summary: '明前龙井 250g 礼盒装', imageUrl: expect.stringContaining('cardBg/3.jpg') },
    ])
  await tap(page, '朋友圈')
  await expect(page.getByText('分享成功')).toBeVisible()
  await expect.poll(async () => (await shared(page)).length).toBe(3)
  // The third deed, after those for 微信好友 and QQ.
  const moment = (await shared(page))[2] as { href: string; imageUrl: string }
  expect(moment.href).toBe(goodsPage)
  // Loads and measures the picture inside the page, where an address made by the page itself is
  // valid, too.
  const size = await page.evaluate(async (url) => {
    const { width, height } = await createImageBitmap(await (await fetch(url)).blob())
    return [width, height]
  }, moment.imageUrl)
  expect(size).toEqual([100, 100])
})

test('friends are invited by a web link, and so is everybody else', async ({ page, signIn, address, context }) => {
  // Without these permissions the browser would refuse to let the test read the clipboard back.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await signIn()
  await openSheet(page, '邀请好友', '可生成海报')
  // Exact, since the label of the switch, '可生成海报', contains these words and stays on the page.
  await expect(page.getByText('生成海报', { exact: true })).toHaveCount(0)
  await tap(page, '微信好友')
  const invitation = `${address}download/poster.html?recommendUserId=1001`
  // An invitation goes out as type 0 with a link to the download page, where goods went to the
  // same friends as type 5 with a mini program.
  await expect.poll(() => shared(page)).toMatchObject([{ type: 0, summary: '岚山茶业 · 当季新茶', href: invitation }])
  await tap(page, '复制链接')
  await expect(page.getByText('复制成功')).toBeVisible()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(invitation)
})

test('what fails is reported to the page, and the sheet stays open', async ({ page, signIn }) => {
  await signIn()
  await openSheet(page)
  await page.evaluate(() => window.virtualPhone.set({ sharing: 'fails' }))
  await tap(page, '微信好友')
  await expect(page.getByText('分享失败')).toBeVisible()
  // The cancel button belongs to the sheet, so seeing it means that the sheet is still open.
  await expect(page.getByText('取消')).toBeVisible()
})

test('a cover that cannot be fetched is not shared, and can be tried again', async ({ page, signIn }) => {
  await signIn()
  await openSheet(page)
  await page.route('**/cardBg/3.jpg', (route) => route.abort())
  // Starts listening before the tap and is awaited before the route is lifted. Otherwise the first
  // request might still get through, and the first attempt would share after all.
  const failed = page.waitForEvent('requestfailed')
  await tap(page, '新浪微博')
  await failed
  await page.unroute('**/cardBg/3.jpg')
  await tap(page, '新浪微博')
  // One entry in the list: the failed attempt left no deed, and the second made one.
  await expect.poll(() => shared(page)).toMatchObject([{ provider: 'sinaweibo' }])
})

test('a poster is shared as a picture and saved to the album', async ({ page, signIn }) => {
  await signIn()
  await openSheet(page)
  await tap(page, '生成海报')
  await tap(page, '朋友圈')
  // Saving to the album shows up in the browser as a download, so the wait for it begins before
  // the tap.
  const download = page.waitForEvent('download')
  await tap(page, '保存图片')
  await expect(page.getByText('保存成功')).toBeVisible()
  expect((await download).suggestedFilename()).toBe('orlimo.png')
  // The poster on the sheet is used twice, first shared as type 2, then saved, and the deeds keep
  // that order.
  expect(await deeds(page)).toMatchObject([
    { what: 'shared', details: { type: 2, scene: 'WXSceneTimeline' } },
    { what: 'photo album' },
  ])
})

test('a picture that is not saved says why, and a closed album leads to the settings', async ({ page, signIn }) => {
  await signIn()
  await openSheet(page)
  await tap(page, '生成海报')
  // First a failure in saving itself, which gives a plain message; the closed album after it leads
  // to the question about the permission.
  await page.evaluate(() => window.virtualPhone.set({ album: 'misses the file' }))
  await tap(page, '保存图片')
  await expect(page.getByText('保存失败，请稍后重试')).toBeVisible()
  await page.evaluate(() => window.virtualPhone.set({ album: 'closed' }))
  // The refusal has to come first: once access is allowed, it stays so for the save at the end.
  for (const [answer, advice] of [
    ['关闭', '请确定已打开保存权限'],
    ['允许', '授权成功，请再次点击保存图片'],
  ]) {
    await tap(page, '保存图片')
    await expect(page.getByText('授权提示')).toBeVisible()
    await page.locator('.uni-modal__btn_primary').click()
    await page.locator('dialog').getByText(answer, { exact: true }).click()
    await expect(page.getByText(advice)).toBeVisible()
  }
  // Allowing access did not save the picture by itself; as the advice says, it takes another tap.
  await tap(page, '保存图片')
  await expect(page.getByText('保存成功')).toBeVisible()
})

test('a page can take the poster over', async ({ page, signIn }) => {
  await signIn()
  await openSheet(page, '海报交给页面')
  await tap(page, '生成海报')
  await expect(page.getByText('页面生成海报')).toBeVisible()
  // The sheet closes when the page takes over, unlike after a failure.
  await expect(page.getByText('取消')).toBeHidden()
})

test('on Android, a poster is saved only with the permission', async ({ page, signIn }) => {
  await signIn()
  // The home tab finds out which system this is.
  await page.goto('/#/pages/index/index')
  await expect(page.getByText('林晓岚').first()).toBeVisible()
  await page.evaluate(() => window.virtualPhone.set({ permission: 'refused' }))
  await openSheet(page)
  await tap(page, '生成海报')
  await tap(page, '保存图片')
  await expect(page.getByText('你已经拒绝本次申请')).toBeVisible()
  // Read after the refusal is on the screen. The pattern names just the kind of deed, so an album
  // entry with any details would fail.
  expect(await deeds(page)).not.toContainEqual(expect.objectContaining({ what: 'photo album' }))
})

import jsQR from 'jsqr'
import type { Page } from '@playwright/test'
import { register } from '../login/forms'
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'shop' })

/** What the poster's code says, as a camera reads it off the screen. */
async function shownCode(page: Page) {
  const poster = page.locator('uni-image img[src^="blob:"], uni-image img[src^="data:"]').last()
  await poster.waitFor({ state: 'attached' })
  const { data, width, height } = await poster.evaluate(async (shown: HTMLImageElement) => {
    const { width, height } = await createImageBitmap(await (await fetch(shown.src)).blob())
    const pen = new OffscreenCanvas(width, height).getContext('2d')!
    pen.drawImage(shown, 0, 0, width, height)
    return { data: [...pen.getImageData(0, 0, width, height).data], width, height }
  })
  return jsQR(new Uint8ClampedArray(data), width, height)?.data
}

test('whoever scans a member’s poster of goods registers, comes back to them, and earns that member points and money', async ({
  page,
  signIn,
  browser,
  baseURL,
  backstage,
}) => {
  test.setTimeout(90_000)
  await signIn()
  await page.goto('/#/pages/myPoint/MyPoints')
  await expect(page.getByText('签到成功!获得20积分')).toBeVisible()
  await tap(page, '确定')
  await tap(page, '去邀请')
  await tap(page, '分享商品')
  await page.locator('.qviconfenxiang').filter({ visible: true }).first().click()
  await tap(page, '生成海报')
  const code = await shownCode(page)
  expect(code).toMatch(/index\/1_1001_\d+_1001$/)

  const friend = await (await browser.newContext({ baseURL, viewport: { width: 390, height: 844 } })).newPage()
  await friend.goto(`/#/pages/index/index?q=${encodeURIComponent(code!)}`)
  await expect(friend).toHaveURL(/otherGoodsDetail\?goodsId=\d+&shareUserId=1001/)
  const goods = friend.url()
  await tap(friend, '收藏')
  await register(friend, backstage, '13900000001')
  await expect(friend).toHaveURL(goods)

  await friend.goto('/#/pages/myPoint/becomeMember')
  await tap(friend, '黄金会员')
  await tap(friend, /阅读并同意/)
  await tap(friend, '立即购买')
  await tap(friend, '确定')
  await expect(friend.getByText('支付成功', { exact: true })).toBeVisible()

  await page.goto('/#/pages/myPoint/MyPoints')
  await expect(seen(page, '40')).toBeVisible()
  await page.goto('/#/pages/myPoint/Agent?myContactsListNum=1')
  await expect(page.getByText('今日共邀请人脉：1人')).toBeVisible()
  await expect(seen(page, '¥73.00')).toBeVisible()
})

/*
 * Fills in the whole form for a new activity, previews it, publishes it and compares the published
 * page with the preview. `pick` and `chooseTime` each wait until their dialog or upload is gone,
 * so that the next step meets a page at rest. The place search is altered on its way, to cover a
 * place without a street address.
 */
import type { Page } from '@playwright/test'
import { expect, field, fill, seen, tap, test } from '../phone'

/**
 * Waits for the file chooser before tapping what opens it, or the event could be missed. It
 * returns once no upload is shown as running.
 */
async function pick(page: Page, tile: string, name: string) {
  const chooser = page.waitForEvent('filechooser')
  await tap(page, tile)
  await (await chooser).setFiles(`backend/bucket/demo/photos/${name}.jpg`)
  await expect(page.getByText(/上传中/)).toBeHidden()
}

/** A year from now, or from what was chosen before. */
async function chooseTime(page: Page, row: string) {
  const years = page.locator('uni-picker-view-column').filter({ visible: true }).first()
  await seen(page, row).first().click()
  // The picker slides in, and the wheel acts on whatever lies under the pointer, so the column has
  // to be on screen before the pointer goes there.
  await expect(years).toBeInViewport()
  await years.hover()
  await page.mouse.wheel(0, 34)
  await tap(page, '确定')
  // A picker still sliding out could catch the tap on the next row.
  await expect(years).not.toBeInViewport()
}

test('an activity is published from an empty form, and its page is what the preview showed', async ({
  page,
  signIn,
}) => {
  test.slow() // Every upload takes its second.
  await signIn()
  await page.goto('/#/pages/activity/createActivity')
  await tap(page, '预览当前活动')
  // An empty form gets no preview: the missing poster is asked for instead.
  await expect(page.getByText('请选择活动海报')).toBeVisible()
  await tap(page, '点击添加活动海报')
  await pick(page, '点击上传图片', 'coffee')
  await page.locator('.sar-popup uni-image').filter({ visible: true }).first().click()
  await fill(page, '请输入活动主题', '秋日茶会')
  await fill(page, '请输入活动主办方', '岚山茶业')

  await tap(page, '活动详情')
  await fill(page, '请输入活动简介', '带上一只喜欢的杯子。')
  await tap(page, '选择插入内容')
  await tap(page, '插入文本')
  await fill(page, '请输入活动详情内容', '三点开始')
  await tap(page, '选择插入内容')
  await pick(page, '插入图片', 'cups')
  await tap(page, '保存')

  // The end is moved twice, since each call adds a year to what the row holds: the start lands one
  // year from now, the end two, and the deadline one. The end thus lies after the start.
  for (const row of ['活动开始', '活动结束', '活动结束', '报名截止']) await chooseTime(page, row)
  await page.evaluate(() => {
    const { virtualPhone } = window as unknown as { virtualPhone: { settings: { position: string } } }
    // With no position to be had, the place has to be found by searching. The setting is changed
    // directly, not through `set`, so this line writes nothing to the session's storage.
    virtualPhone.settings.position = 'none'
  })
  await page.route('**/place/text*', async (route) => {
    const found = await (await route.fetch()).json()
    // Squares and parks have no street address.
    found.pois[0].address = []
    await route.fulfill({ json: found })
  })
  await tap(page, '导航地址')
  await fill(page, '搜索地点', '云栖大礼堂')
  await tap(page, '云栖大礼堂')
  await page.locator('.confirm').click()
  // Without a street, the region and the name of the place make up the address.
  await expect(seen(page, '浙江省杭州市西湖区云栖大礼堂')).toBeVisible()
  await fill(page, '例如：XX大厦X栋XXX号', '二楼')
  await tap(page, '活动收费')
  await tap(page, '付费')
  await fill(page, '如：普通价/优惠价', '茶票')
  await fill(page, '请输入金额', '68')
  await tap(page, '确定')

  await tap(page, '预览当前活动')
  await expect(seen(page, '三点开始')).toBeVisible()
  await expect(seen(page, '¥68')).toBeVisible()
  await page.goBack()
  await tap(page, '发布活动')
  await tap(page, '确认发布')
  await expect(page.getByText(/活动发布后/)).toBeVisible()
  await tap(page, '确定')
  await expect(seen(page, '三点开始')).toBeVisible()
  await expect(seen(page, '¥68')).toBeVisible()
  await page.goto('/#/pages/activity/createActivity')
  // Publishing has to clear the form, or the next activity would start with this one's text.
  await expect(field(page, '请输入活动主题')).toHaveValue('')
})

/*
 * Plays the life of a job between two users. The first test publishes one through both steps and
 * then corrects it, moving back and forth between the steps. The second has one user apply for job
 * 1001 and another accept the offer, each in a browser context of their own.
 */
import type { Page } from '@playwright/test'
import { expect, field, fill, seen, tap, test } from '../phone'

test.use({ world: 'dispatchOffers' })

/** The one field of step two that is typed. */
const address = (page: Page) =>
  page.locator('.uni-input-input:not([disabled], [readonly])').filter({ visible: true }).first()

test('a job is published in two steps; its address and title are corrected in one go', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/dispatchOrder/dispatch')
  await tap(page, '派单')
  await fill(page, '最低金额', '500')
  await tap(page, '下一步')
  // With 500 as the lowest amount and no highest one, the step must not be left.
  await expect(seen(page, '最高需求预算必须大于最低需求预算')).toBeVisible()
  await fill(page, '最高金额', '900')
  await field(page, '请输入').first().fill('开业活动')
  await tap(page, '下一步')
  await expect(seen(page, '请输入需求描述')).toBeVisible()
  await tap(page, '需求描述')
  await page.locator('textarea').filter({ visible: true }).fill('五十位老客人')
  await tap(page, '保存')
  await tap(page, '下一步')

  await tap(page, '活动城市')
  await tap(page, '杭州市')
  await fill(page, '请输入', '龙井路 1 号')
  for (const time of ['开始时间', '结束时间']) {
    await tap(page, time)
    // Both times fall on the 15th of whichever month the calendar shows after a tap on its last
    // icon.
    await page.locator('.sar-calendar').filter({ visible: true }).locator('.sar-icon').last().click()
    await tap(page, '15')
    // The wheels for type, places and time of day wait below the screen, each with a button of its own.
    await page.locator('.rounded-t-4').getByText('确定').filter({ visible: true }).click()
  }
  // What both steps hold must outlive a reload, or there would be nothing left to publish.
  await page.reload()
  await tap(page, '发布')
  await expect(seen(page, '开业活动')).toBeVisible()
  await tap(page, '派单')
  // Once published, the job must not come back as the start of the next one.
  await expect(field(page, '最低金额')).toHaveValue('')
  await page.goBack()

  await seen(page, '查看详情').first().click()
  await tap(page, '完善信息')
  await expect(field(page, '最低金额')).toHaveValue('500')
  await tap(page, '下一步')
  // The address is changed first and the title afterwards, on the step before. Coming forward
  // again must show the new address, not load the published one over it.
  await address(page).fill('龙井路 8 号')
  await tap(page, '上一步')
  await field(page, '请输入').first().fill('新店开业')
  await tap(page, '下一步')
  await expect(address(page)).toHaveValue('龙井路 8 号')
  await tap(page, '发布')
  await expect(seen(page, '龙井路 8 号')).toBeVisible()
  await expect(seen(page, '新店开业')).toBeVisible()
})

test('a publisher reads an offer and takes it on: its card bears the stamp at once', async ({
  page,
  signIn,
  browser,
  baseURL,
}) => {
  // A context has its own storage, so both users stay logged in side by side.
  const second = await browser.newContext({ baseURL })
  await signIn('13800000002', second)
  const provider = await second.newPage()
  await provider.goto('/#/pages/dispatchOrder/dispatchDetail?id=1001')
  await tap(provider, '立刻接单')
  await tap(provider, '确定')

  await signIn()
  await page.goto('/#/pages/dispatchOrder/taskDetail?id=1001')
  await tap(page, '已报名')
  await tap(page, /当晚交付/)
  await tap(page, '采用TA')
  await tap(page, '确定')
  await expect(seen(page, '已选中')).toBeVisible()
  await provider.goto('/#/pages/dispatchOrder/acceptOrder')
  await expect(seen(provider, '被选中').last()).toBeVisible()
})

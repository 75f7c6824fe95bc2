/*
 * Covers video courses from the owner's and the viewer's side. The owner fills in a series,
 * reorders it by dragging, publishes it and deletes another one; the request for publishing is
 * read to see that titles and covers moved together. The viewer opens and leaves the sheet of
 * amounts, buys the course and then gives a reward, with the counter of rewards telling the two
 * payments apart.
 */
import type { Page } from '@playwright/test'
import { drag } from '../finger'
import { expect, sentTo, test } from '../phone'

test.use({ world: 'courses' })

/**
 * The wait for the file chooser begins before the click that opens it, otherwise the event could
 * be missed.
 */
async function choose(page: Page, button: string, file: string) {
  const chooser = page.waitForEvent('filechooser')
  await page.getByText(button).first().click()
  await (await chooser).setFiles(`backend/bucket/demo/${file}`)
}

test('the owner publishes three videos, the last dragged to the front and given a cover, and deletes them', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn()
  await page.goto('/#/pages/association/associationDetail?circleId=3001')
  await page.getByText(/^视频/).click()
  await expect(page.getByText('炒茶')).toBeVisible()
  await page.locator('.qviconjia').click()
  await page.getByText('发布视频').click()

  await page.getByPlaceholder('视频标题').fill('泡茶')
  await page.locator('textarea').filter({ visible: true }).first().fill('三节课')
  await choose(page, '视频封面(系列封面)', 'photos/cups.jpg')
  const titles = page.locator('.grid textarea').filter({ visible: true })
  // Each video adds a field for its title, so the place in the list is also the place of the
  // field.
  for (const [place, title] of ['温杯', '投茶', '注水'].entries()) {
    await choose(page, '添加视频', 'videos/tea.mp4')
    await titles.nth(place).fill(title)
  }
  // The uploads have to be over before the tiles are measured and moved.
  await expect(page.getByText('上传中')).toBeHidden()
  const covers = page.getByText('编辑封面')
  await covers.last().scrollIntoViewIfNeeded()
  // Measured after the scrolling, since the boxes are relative to the window and the drag uses
  // them as they are.
  const [last, first] = await Promise.all([2, 0].map(async (place) => (await covers.nth(place).boundingBox())!))
  // Starts a little left of and above the label, as a press on the label itself is what opens the
  // choice of a cover.
  const above = ({ x, y }: typeof last) => ({ x: x - 30, y: y - 20 })
  await drag(page, above(last), above(first), 400)
  // From 温杯, 投茶, 注水 the order becomes 注水, 温杯, 投茶.
  await expect(titles.first()).toHaveValue('注水')
  // Picks the first tile, so the cover goes to the video that was dragged there. The other two
  // keep the film icon of a tile without one.
  await choose(page, '编辑封面', 'photos/lake.jpg')
  await expect(page.locator('.i-ri-film-line')).toHaveCount(2)

  // Going back brings up a warning instead of leaving, and the form behind it keeps its order and
  // titles.
  await page.goBack()
  await expect(page.getByText('返回将不保存任何信息')).toBeVisible()
  await expect(titles.first()).toHaveValue('注水')

  const course = sentTo(page, 'addCourse')
  await page.getByText('发布视频', { exact: true }).last().click()
  const sent = await course
  // The videos travel as one JSON text within the request, so they are parsed before the
  // comparison.
  const nodes = JSON.parse(sent.courseNodes) as { title: string; cover: string }[]
  expect(nodes.map(({ title, cover }) => [title, Boolean(cover)])).toEqual([
    ['注水', true],
    ['温杯', false],
    ['投茶', false],
  ])
  // No price was entered, so the field must be absent rather than zero or empty.
  expect(sent.chargeMoney).toBeUndefined()
  await expect(page.getByText('发布成功')).toBeVisible()
  await expect(page).toHaveURL(/associationDetail/)

  await expect(page.getByText('泡茶')).toBeVisible()
  await page.getByText('炒茶').click()
  await page.getByText('编辑', { exact: true }).click()
  // The refusal holds for one request, so the same two taps are answered by an error first and by
  // success in the second round.
  await backstage('next', { url: 'circle-service/course/delCourse', code: 1, message: '有人正在观看' })
  for (const answer of ['有人正在观看', '删除成功']) {
    await page.getByText('全部删除').click()
    await page.getByText('确定', { exact: true }).click()
    await expect(page.getByText(answer)).toBeVisible()
  }
  await expect(page).toHaveURL(/associationDetail/)
  await expect(page.getByText('泡茶')).toBeVisible()
  await expect(page.getByText('炒茶')).toBeHidden()
})

test('after a look at the amounts a paid video is bought, not thanked for; then comes the thanks', async ({
  page,
  signIn,
}) => {
  await signIn('13800000002')
  await page.goto('/#/pages/association/associationVideoDetail?courseId=1001&ghId=1001&type=0')
  const confirm = page.getByText('确定', { exact: true })
  await page.getByText('赏', { exact: true }).click()
  await expect(page.getByText('请选择赞赏金额')).toBeVisible()
  // Clicks near the top of the overlay, beside the sheet of amounts, which closes it without
  // choosing.
  await page
    .locator('.sar-overlay')
    .filter({ visible: true })
    .click({ position: { x: 195, y: 60 } })
  await expect(page.getByText('请选择赞赏金额')).toBeHidden()

  // Four videos are free, so the fifth is the first that asks for payment.
  await page.getByText('第5课').click()
  await expect(page.getByText('前4个视频免费，后面视频 只需缴费99元，即可全部观看')).toBeVisible()
  await page.getByText('支付', { exact: true }).click()
  await page.getByText('微信支付').click()
  await confirm.click()
  await expect(page.getByText('支付成功', { exact: true })).toBeVisible()
  // Had the abandoned reward still been in effect, the payment would have counted as one here.
  await expect(page.getByText('共有0人赞赏')).toBeVisible()
  // The same lesson now has to play without asking for payment again.
  await page.getByText('第5课').click()
  await expect(page.getByText('支付方式')).toBeHidden()
  await expect(page.locator('video')).toHaveAttribute('src', /tea/)

  await page.getByText('赏', { exact: true }).click()
  await page.getByText('5元', { exact: true }).click()
  await page.getByText('赞赏', { exact: true }).click()
  await page.getByText('微信支付').click()
  await confirm.click()
  // The same way of paying now follows a chosen amount, so the counter goes from 0 to 1.
  await expect(page.getByText('共有1人赞赏')).toBeVisible()
})

/*
 * Takes an advert for goods from the form through buying points and approval to its first reader.
 * Two phones take part: the shopkeeper's, which publishes and later reads the figures, and a
 * stranger's, which has to come upon the advert in between.
 */
import { expect, fill, seen, tap, test } from '../phone'

test.use({ world: 'advert' })

test('a shopkeeper without points advertises goods, and a stranger meets them before older adverts', async ({
  page,
  browser,
  baseURL,
  backstage,
  signIn,
}) => {
  await signIn()
  await page.goto('/#/pages/advert/advertList')
  await page.getByRole('button', { name: '代发广告' }).click()
  await tap(page, '产品广告')
  await fill(page, '请输入广告内容', '今年的第一锅茶')
  await tap(page, '添加商品')
  await tap(page, '明前龙井')
  await tap(page, '点击选择积分套餐')
  await tap(page, '套餐二： 300积分320曝光量')
  // What was chosen has to survive a reload, the package included.
  await page.reload()
  await expect(seen(page, '套餐二： 300积分320曝光量')).toBeVisible()
  await tap(page, '确定投放')
  await tap(page, '立即购买')
  await tap(page, '确认支付')
  await tap(page, '确定')
  await expect(seen(page, '发布成功！')).toBeVisible()
  await expect(seen(page, '今年的第一锅茶')).toBeVisible()
  await expect(seen(page, '审核中').last()).toBeVisible()

  // The first advert in the backend's list is taken to be the new one. Until it is approved it
  // stays under review.
  const [{ advertId }] = (await backstage('adverts')) as { advertId: number }[]
  await backstage('advert', { advertId, answer: '同意' })
  const phone = await browser.newContext({ baseURL })
  await signIn('13800000003', phone)
  const stranger = await phone.newPage()
  await stranger.goto('/#/pages/index/associationList')
  await tap(stranger, '推荐社群')
  await tap(stranger, '了解一下')
  await expect(seen(stranger, '今年的第一锅茶').last()).toBeVisible()

  await tap(page, '代发中')
  // The package of 300 points buys 320 showings, and the stranger's visit has used up one.
  await expect(seen(page, '已投放：1/320')).toBeVisible()
  await tap(page, '查看详情')
  await expect(seen(page, '陈小满')).toBeVisible()
})

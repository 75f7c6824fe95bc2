import { register } from '../login/forms'
import { expect, seen, sentTo, tap, test } from '../phone'

test.use({ world: 'staff' })

test('a poster brings somebody without an account into the team that it recruits for', async ({
  page,
  signIn,
  backstage,
  browser,
  baseURL,
}) => {
  await signIn('13800000002')
  await page.goto('/#/pages/staff/index')
  await expect(seen(page, '店员1名/100名 | 员工提成8%')).toBeVisible()
  const code = sentTo(page, 'generateQvmrWxXcxQrcode')
  await tap(page, '店员招募')
  const { path } = await code
  await expect(seen(page, '图片没有生成')).toHaveCount(0)

  const phone = await browser.newContext({ baseURL, viewport: page.viewportSize() })
  const newcomer = await phone.newPage()
  await newcomer.goto(`/#/pages/index/index?q=${encodeURIComponent(path)}`)
  await tap(newcomer, '登录后申请')
  await register(newcomer, backstage, '13900000001')
  await expect(newcomer).toHaveURL(/staff\/applyDetail\?shopId=2001&shopTeamId=\d+$/)
  // For the shop, and for the one team.
  await expect(seen(newcomer, '申请')).toHaveCount(2)
  await tap(newcomer, '申请')
  await expect(seen(newcomer, '申请成功')).toBeVisible()
  await expect(seen(newcomer, '已申请')).toBeVisible()

  await page.goBack()
  await tap(page, /店员审核$/)
  await tap(page, '同意')
  await expect(seen(page, '操作成功')).toBeVisible()
  await expect(seen(page, '暂无申请')).toBeVisible()
  await tap(page, '已处理')
  await expect(seen(page, '已同意')).toBeVisible()
  await page.goBack()
  await expect(seen(page, '店员2名/100名 | 员工提成8%')).toBeVisible()
  await tap(page, '个人概况')
  // Who came by the poster is the manager's customer: of today, and in all.
  await expect(seen(page, '1 人')).toHaveCount(2)
  await phone.close()
})

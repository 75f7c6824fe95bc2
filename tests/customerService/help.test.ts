/*
 * Walks through the help pages as a logged-in user: from a category to a question and its answer,
 * then to the button for a person, whose effect is read from the deeds of the virtual phone.
 */
import { expect, test } from '../phone'

test.beforeEach(({ signIn }) => signIn())

test('a question is found by its category, and a person by the button', async ({ page }) => {
  await page.goto('/#/pages/customerService/serviceList')
  await page.getByText('名片与隐私').click()
  await expect(page.getByText('您当前咨询的问题分类是名片与隐私')).toBeVisible()
  await page.getByText('2. 怎样不让陌生人看到我的名片？').click()
  await expect(page.getByText('交换过名片的人仍然可以看到')).toBeVisible()

  await page.getByText('在线客服').last().click()
  const deeds = await page.evaluate(() => window.virtualPhone.deeds)
  // The lengths of the arrays must agree too, so a second deed would fail this.
  expect(deeds).toMatchObject([{ what: 'mini program', details: { path: 'pages/index/index?pageType=20' } }])
})

import { logIn } from '../login/forms'
import { expect, test } from '../phone'

test.use({ world: 'communities' })

test('a guest follows a link into a paid community, pays once, and talks; the owner reads it', async ({
  page,
  signIn,
  browser,
  baseURL,
}) => {
  const seen = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true })
  await page.goto('/#/pages/association/associationInviteJoin?circleId=3004&shareUserId=1001')
  await seen('加入社群，获取资源需要支付99元').click()
  await logIn(page, '13800000003')

  const enter = async (answer: string) => {
    await seen('加入社群，获取资源需要支付99元').click()
    await seen('确认加入').click()
    await seen('微信支付').click()
    await page.locator('.uni-modal').getByText(answer, { exact: true }).click()
  }
  await enter('取消')
  await enter('确定')
  await expect(page).toHaveTitle('茶商会(2)')
  await page.locator('input').filter({ visible: true }).fill('大家好')
  await seen('发送').click()
  await expect(seen('大家好')).toBeVisible()

  const phone = await browser.newContext({ baseURL })
  await signIn('13800000001', phone)
  const owner = await phone.newPage()
  await owner.goto('/#/pages/association/associationDetail?circleId=3004')
  await expect(owner.getByText('林晓岚邀请了陈小满进入了社群')).toBeVisible()
  await expect(owner.getByText('大家好')).toBeVisible()
  await phone.close()
})

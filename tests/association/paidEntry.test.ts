/*
 * Tests of the ways into a community that asks for something first, a payment or a reason. The
 * first follows a guest through login and payment into the chat and then looks from the owner's
 * phone; the second starts from a form whose address tells outdated settings.
 */
import { logIn } from '../login/forms'
import { expect, fill, seen, sentTo, tap, test } from '../phone'

test.use({ world: 'communities' })

test('a guest follows a link into a paid community, pays once, and talks; the owner reads it', async ({
  page,
  signIn,
  browser,
  baseURL,
}) => {
  // Shadows the imported helper with one bound to the guest's page, so the owner's page below
  // needs its own locators.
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
  // Cancelling the payment must leave the guest at the door, where the whole way can be gone
  // again.
  await enter('取消')
  await enter('确定')
  await expect(page).toHaveTitle('茶商会(2)')
  await page.locator('input').filter({ visible: true }).fill('大家好')
  await seen('发送').click()
  await expect(seen('大家好')).toBeVisible()

  // A context of its own keeps the owner's login apart from the guest's.
  const phone = await browser.newContext({ baseURL })
  await signIn('13800000001', phone)
  const owner = await phone.newPage()
  await owner.goto('/#/pages/association/associationDetail?circleId=3004')
  await expect(owner.getByText('林晓岚邀请了陈小满进入了社群')).toBeVisible()
  await expect(owner.getByText('大家好')).toBeVisible()
  await phone.close()
})

test('a community that was free when its form was opened asks for a reason now, and the form goes on', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn('13800000003')
  // The address still says that anybody may join; the backend's answer to the first attempt
  // corrects that.
  await page.goto('/#/pages/association/associationApply?circleId=3002&joinType=1&hadJoinInfo=0&isJoinCircleInfo=0')
  await tap(page, '确定')
  await expect(seen(page, '入群方式已变更，请填写加入社群的理由')).toBeVisible()
  await fill(page, '请输入加入社群的理由！', '想一起读书')
  await backstage('next', { url: 'circle-service/circle/applyJoinCircle', code: 2, message: '申请人数过多' })
  await tap(page, '确定')
  await expect(seen(page, '申请人数过多')).toBeVisible()
  // The reason isn't typed again, so the form must have kept it through the refusal.
  const sent = sentTo(page, 'applyJoinCircle')
  await tap(page, '确定')
  expect(await sent).toMatchObject({ content: encodeURI('想一起读书') })
  await expect(seen(page, '申请成功')).toBeVisible()
})

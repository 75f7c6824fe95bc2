/*
 * Signs in with what WeChat hands over: first the profile, then the phone number. The virtual
 * phone plays WeChat's part; its settings decide which number it gives and whether it grants at
 * once, and otherwise the test taps the answer itself. The number decides what follows: a known
 * one signs in, a new one registers, and one bound to another account must be replaced.
 */
import type { Page } from '@playwright/test'
import type {} from '../../src/platform/virtualPhone'
import { expect, field, fill, sentTo, stored, test } from '../phone'
import { agree, textedCode } from './forms'

/**
 * All settings are optional, so a test names only those that it changes.
 */
type Settings = Partial<Window['virtualPhone']['settings']>
const set = (page: Page, settings: Settings) => page.evaluate((change) => window.virtualPhone.set(change), settings)

/** Opens the login from a page that waits for it, as a live room does, and shares the profile. */
async function shareProfile(page: Page, settings: Settings) {
  await page.goto('/#/pages/livePlayer/shareContacts')
  await expect(page.locator('uni-page-body > *').first()).toBeVisible()
  // The virtual phone lives in the app's window, so it can only be set once a page of the app
  // stands. The test's settings come last and win over the grant given here.
  await set(page, { weChatGrant: 'granted', ...settings })
  await page.goto('/#/pages/login/wxlogin?registerEntranceType=5')
  await agree(page)
  await page.getByText('点击授权登陆').click()
  await expect(page.getByText('手机号授权')).toBeVisible()
}

test('whoever refuses stays where they are, and can think again', async ({ page }) => {
  await page.goto('/#/pages/login/wxlogin')
  await page.getByText('点击授权登陆').click()
  await expect(page.getByText('请先勾选《服务协议》及《隐私政策》')).toBeVisible()
  await agree(page)
  await page.getByText('点击授权登陆').click()
  // The match is exact because the message 您点击了拒绝授权 contains the same word.
  await page.getByText('拒绝', { exact: true }).click()
  await expect(page.getByText('授权失败')).toBeVisible()
  await page.getByText('点击授权登陆').click()
  await page.getByText('允许', { exact: true }).click()
  await page.getByText('手机号授权').click()
  await page.getByText('拒绝', { exact: true }).click()
  await expect(page.getByText('您点击了拒绝授权')).toBeVisible()
  await page.getByText('手机号授权').click()
  await page.getByText('允许', { exact: true }).click()
  await expect(page).toHaveURL(/pages\/index\/index/)
  expect(await stored(page, 'userInfo')).toMatchObject({ id: 1001 })
})

test('a known number signs in and returns to the page that asked for it', async ({ page }) => {
  await shareProfile(page, { weChatPhone: '13800000002' })
  await page.getByText('手机号授权').click()
  // The login's address named no return target: the way back leads to the page that was open
  // before it.
  await expect(page).toHaveURL(/livePlayer\/shareContacts/)
  expect(await stored(page, 'userInfo')).toMatchObject({ id: 1002 })
})

test('a new number is registered, and its first password sets itself up at the login', async ({ page, backstage }) => {
  const phone = '13900000001'
  await shareProfile(page, { weChatPhone: phone })
  await page.getByText('手机号授权').click()
  await expect(page).toHaveURL(/login\/wxregister/)
  await expect(field(page, '请输入手机号')).toHaveValue(phone)
  // The number came from WeChat and is locked, unlike in the last test, where the field is empty
  // and can be filled.
  await expect(field(page, '请输入手机号')).toBeDisabled()
  await page.getByText('获取验证码').click()
  await expect(page.getByText(/S后重发$/)).toBeVisible()
  await fill(page, '请输入验证码', await textedCode(backstage, phone))
  const sent = sentTo(page, 'registerOrSetPassword')
  await page.getByText('完成并登录').click()
  expect(await sent).toMatchObject({ loginDevice: 'wxxcx', registerSource: 0, registerEntranceType: '5' })
  await expect(page).toHaveURL(/login\/cardEdit\?redirectTo=.*shareContacts/)

  // Going straight to the login would change only the part after the #, and the running app would
  // stay. The blank page in between forces a fresh start.
  await page.goto('about:blank')
  await page.goto('/#/pages/login/login')
  await agree(page)
  // No password is entered, since this account has none yet; the app must notice that and text a
  // code by itself.
  await fill(page, '请输入手机号', phone)
  await page.getByText('登录', { exact: true }).click()
  await expect(page.getByText('该账户还没有设置密码，请先设置密码')).toBeVisible()
  await expect(page.getByText(`验证码短信已经发送到${phone}`)).toBeVisible()
  await expect(page.getByText(/S后重发$/)).toBeVisible()
})

test('a number that belongs to another WeChat account gives way to a different one', async ({ page, backstage }) => {
  await backstage('bindWeChat', { phone: '13800000002', weChat: '13900000009' })
  await shareProfile(page, { weChatPhone: '13800000002' })
  await page.getByText('手机号授权').click()
  await expect(page.getByText('该手机号码已绑定其他微信，请绑定其他号码')).toBeVisible()
  await page.getByText('确定').click()
  await expect(page).toHaveURL(/login\/wxregister/)
  await expect(field(page, '请输入手机号')).toHaveValue('')
  await expect(field(page, '请输入手机号')).toBeEnabled()
})

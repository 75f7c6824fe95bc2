/*
 * Goes through the login with a password and the ways that branch off from it: registration for an
 * unknown number, and a new password for a forgotten one. Most steps pair a message on the page
 * with the call behind it or with what is stored afterwards. Backstage supplies the texted codes
 * and can make the next call to one url fail, so that a second try can be tested as well.
 */
import type { Page } from '@playwright/test'
import { expect, field, fill, sentTo, stored, test } from '../phone'
import { agree, textedCode } from './forms'

/**
 * The %26 is an ampersand inside the title. Decoded once too often, it would split the title and
 * add a parameter named b.
 */
const target = '/pages/activity/activityDetail?activityId=7&title=a%26b'

/**
 * Unlike the shared logIn, this one does not tick the agreement, so it can run without it and be
 * repeated on the same page.
 */
async function logIn(page: Page, phone: string, password = 'orlimo123') {
  await fill(page, '请输入手机号', phone)
  await fill(page, '请输入6-12位数字或字母的密码', password)
  await page.getByText('登录', { exact: true }).click()
}

test('nothing is sent before the agreement is ticked and the number can be one', async ({ page }) => {
  const calls: string[] = []
  page.on('request', (request) => request.url().includes('passwordLogin') && calls.push(request.url()))
  await page.goto('/#/pages/login/login')
  await logIn(page, '13800000001')
  await expect(page.getByText('请先勾选《服务协议》及《隐私政策》')).toBeVisible()
  await agree(page)
  // The first number has eleven digits but starts with 12, the second starts with 138 but has only
  // ten digits.
  for (const phone of ['12800000001', '1380000000']) {
    await logIn(page, phone)
    await expect(page.getByText('手机号码有误')).toBeVisible()
    // The message must go before the next round, or the second number could pass on the message of
    // the first.
    await expect(page.getByText('手机号码有误')).toBeHidden()
  }
  expect(calls).toEqual([])
})

// A path inside the app is opened after the login, while a foreign address is dropped for the home
// page.
for (const [redirectTo, opened] of [
  [target, `#${target}`],
  ['https://elsewhere.example/', '#/pages/index/index'],
]) {
  test(`a login with the return target ${redirectTo} ends on ${opened}`, async ({ page }) => {
    await page.goto(`/#/pages/login/login?registerEntranceType=7&redirectTo=${encodeURIComponent(redirectTo)}`)
    await agree(page)
    await logIn(page, '13800000001', 'wrong')
    await expect(page.getByText('密码错误')).toBeVisible()
    // Set up after the wrong password, so that it catches the call of the second login and not of
    // the first.
    const sent = sentTo(page, 'passwordLogin')
    await logIn(page, '13800000001')
    expect(await sent).toMatchObject({ loginDevice: 'android', loginDeviceBrand: 'Browser' })
    // decodeURI makes the Chinese and similar characters readable but leaves %26 as it is, so the
    // target can be compared as it was written.
    await expect.poll(() => decodeURI(page.url())).toContain(opened)
    expect(await stored(page, 'userInfo')).toMatchObject({ id: 1001, name: '林晓岚' })
    expect(String(await stored(page, 'phoneNum'))).toBe('13800000001')
    expect(await stored(page, 'token')).toBeTruthy()
  })
}

test('an unknown number leads to the registration, which ends on the first card', async ({ page, backstage }) => {
  await page.goto(`/#/pages/login/login?recommendUserId=1002&redirectTo=${encodeURIComponent(target)}`)
  await agree(page)
  await logIn(page, '13900000001')
  await expect(page.getByText('该手机号码未注册，请先注册')).toBeVisible()
  await expect(page).toHaveURL(/login\/register/)

  await fill(page, '请输入手机号', '13900000001')
  await page.getByText('获取验证码').click()
  // The countdown may already have made its first step when the text is read.
  await expect(page.getByText(/^(60|59)S后重发$/)).toBeVisible()
  // One digit short of the six that textedCode looks for, so it can never be the right code by
  // chance.
  await fill(page, '请输入验证码', '12345')
  await fill(page, '请输入6-12位数字或字母的密码', 'secret99')
  await page.getByText('完成并登录').click()
  await expect(page.getByText('验证码错误', { exact: true })).toBeVisible()

  await fill(page, '请输入验证码', await textedCode(backstage, '13900000001'))
  const sent = sentTo(page, 'registerOrSetPassword')
  await page.getByText('完成并登录').click()
  expect(await sent).toMatchObject({ type: 0, registerSource: 1, registerEntranceType: 0, recommendUserId: '1002' })
  await expect(page.getByText('注册成功')).toBeVisible()
  await expect(page).toHaveURL(/login\/cardEdit\?redirectTo=/)
  expect(await stored(page, 'userInfo')).toMatchObject({ phone: '13900000001', registerState: 0 })
})

test('whoever corrects an unknown number in time is not led to the registration', async ({ page }) => {
  await page.goto('/#/pages/login/login')
  await agree(page)
  await logIn(page, '13900000001')
  await expect(page.getByText('该手机号码未注册，请先注册')).toBeVisible()
  await fill(page, '请输入手机号', '13800000001')
  // No event tells that a redirect has not happened, so the page gets time in which an unwanted
  // one would show.
  await page.waitForTimeout(2500)
  await expect(page).toHaveURL(/login\/login/)
})

test('a proxy that answers in place of the backend counts as a lost connection', async ({ page }) => {
  await page.goto('/#/pages/login/login')
  await agree(page)
  await page.route('**/passwordLogin', (route) => route.fulfill({ status: 502, body: '<h1>Bad Gateway</h1>' }))
  await logIn(page, '13800000001')
  await expect(page.getByText('网络超时')).toBeVisible()
})

test('a code that was not sent starts no countdown', async ({ page, backstage }) => {
  // Has to come before the page is opened: with the phone number in its address, the page asks for
  // a code without a tap.
  await backstage('next', { url: 'push-service/push/sendSms', code: '1', message: '短信服务暂停' })
  await page.goto('/#/pages/login/forgetPassWord?type=1&phone=13800000001')
  await expect(page.getByText('短信服务暂停')).toBeVisible()
  await expect(page.getByText('获取验证码')).toBeVisible()
  await expect(page.getByText('验证码短信已经发送到')).toBeHidden()
})

test('a forgotten password is replaced by a new one', async ({ page, backstage }) => {
  await page.goto('/#/pages/login/login')
  // Typed key by key, as a person would: twelve digits go in and the field keeps the first eleven.
  await field(page, '请输入手机号').pressSequentially('138000000029')
  await expect(field(page, '请输入手机号')).toHaveValue('13800000002')
  await page.getByText('忘记密码？').click()
  // The number is not entered again here; it has come along from the login page.
  await page.getByText('获取验证码').click()
  await expect(page.getByText(/S后重发$/)).toBeVisible()
  await fill(page, '请输入验证码', await textedCode(backstage, '13800000002'))
  await fill(page, '请输入6-12位数字或字母的密码', 'secret99')
  // The code is used up by then: only the login is repeated.
  await backstage('next', { url: 'user-service/user/passwordLogin', code: '1', message: '请稍后再试' })
  await page.getByText('完成并登录').click()
  await expect(page.getByText('请稍后再试')).toBeVisible()
  await page.getByText('完成并登录').click()
  await expect(page).toHaveURL(/pages\/index\/index/)
  expect(await stored(page, 'userInfo')).toMatchObject({ id: 1002 })
})

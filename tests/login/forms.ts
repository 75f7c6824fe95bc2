import type { Page } from '@playwright/test'
import { expect, fill, type Phone } from '../phone'

export const agree = (page: Page) => page.getByText('已阅读并同意').click()

export async function logIn(page: Page, phone: string) {
  await agree(page)
  await fill(page, '请输入手机号', phone)
  await fill(page, '请输入6-12位数字或字母的密码', 'orlimo123')
  await page.getByText('登录', { exact: true }).click()
}

/** From the login on: makes an account and its first card, which leads back to where the login was asked for. */
export async function register(page: Page, backstage: Phone['backstage'], phone: string) {
  await page.getByText('新用户注册').click()
  await fill(page, '请输入手机号', phone)
  await page.getByText('获取验证码').click()
  await expect(page.getByText(/S后重发$/)).toBeVisible()
  await fill(page, '请输入验证码', await textedCode(backstage, phone))
  await fill(page, '请输入6-12位数字或字母的密码', 'orlimo123')
  await page.getByText('完成并登录').click()

  for (const row of ['姓名：', '签名：', '公司/学校：', '职位：']) {
    await page.getByText(row).click()
    await page.locator('textarea').fill('小满')
    await page.getByText('确定').filter({ visible: true }).click()
  }
  await page.getByText('快速创建我的名片').click()
}

/** The code in the latest text message that this phone has got. */
export async function textedCode(backstage: Phone['backstage'], phone: string) {
  const [latest] = (await backstage('texts', { phone })) as { text: string }[]
  return /\d{6}/.exec(latest.text)![0]
}

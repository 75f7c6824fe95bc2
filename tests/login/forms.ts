import type { Page } from '@playwright/test'
import { fill, type Phone } from '../phone'

export const agree = (page: Page) => page.getByText('已阅读并同意').click()

export async function logIn(page: Page, phone: string) {
  await agree(page)
  await fill(page, '请输入手机号', phone)
  await fill(page, '请输入6-12位数字或字母的密码', 'orlimo123')
  await page.getByText('登录', { exact: true }).click()
}

/** The code in the latest text message that this phone has got. */
export async function textedCode(backstage: Phone['backstage'], phone: string) {
  const [latest] = (await backstage('texts', { phone })) as { text: string }[]
  return /\d{6}/.exec(latest.text)![0]
}

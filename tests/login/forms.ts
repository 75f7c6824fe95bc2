import type { Page } from '@playwright/test'
import type { Phone } from '../phone'

/** A field of the page in front. */
export const field = (page: Page, placeholder: string) => page.getByPlaceholder(placeholder).filter({ visible: true })

export const agree = (page: Page) => page.getByText('已阅读并同意').click()

export async function logIn(page: Page, phone: string) {
  await agree(page)
  await field(page, '请输入手机号').fill(phone)
  await field(page, '请输入6-12位数字或字母的密码').fill('orlimo123')
  await page.getByText('登录', { exact: true }).click()
}

/** The code in the latest text message that this phone has got. */
export async function textedCode(backstage: Phone['backstage'], phone: string) {
  const [latest] = (await backstage('texts', { phone })) as { text: string }[]
  return /\d{6}/.exec(latest.text)![0]
}

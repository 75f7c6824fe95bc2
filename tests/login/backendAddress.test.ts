/*
 * Holds a finger on a bare spot of the login page until a field for the backend's address opens,
 * then checks that the new address is stored and used by the next call.
 */
import { expect, stored, test } from '../phone'

test('a long press on nothing lets the app talk to another backend', async ({ page, address }) => {
  await page.goto('/#/pages/login/login')
  await expect(page.getByText('新用户注册')).toBeVisible()
  // Playwright's own tap lifts the finger at once, so the press is made of two raw touch events,
  // 500 ms apart.
  const touch = await page.context().newCDPSession(page)
  const touchPoints = [{ x: 370, y: 106 }]
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  await page.waitForTimeout(500)
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })

  const field = page.locator('uni-input:visible').first().locator('input')
  await expect(field).toHaveValue(`${address}api/`)
  await field.fill('http://localhost:9/')
  await page.getByText('确定').click()
  await expect(page.getByText('ip地址')).toBeHidden()
  expect(await stored(page, 'ip')).toBe('http://localhost:9/')

  await page.getByText('忘记密码？').click()
  const request = page.waitForRequest('http://localhost:9/push-service/push/sendSms')
  await page.locator('uni-input:visible input').first().fill('13800000001')
  await page.getByText('获取验证码').click()
  await request
  await expect(page.getByText('网络超时')).toBeVisible()
})

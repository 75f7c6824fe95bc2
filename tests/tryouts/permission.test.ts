/*
 * Plays the phone's part through `window.virtualPhone`, which sets how permissions are answered
 * and emits push messages, and checks the panel and the banner that follow.
 */
import { expect, seen, tap, test, tryout } from '../phone'

test('the panel explains the permission while the phone asks, and its refusal counts', async ({ page }) => {
  await page.goto(tryout('permission'))
  await page.evaluate(() => window.virtualPhone.set({ permission: 'ask me' }))
  await page.getByText('使用相机').click()
  await expect(page.getByText('是否允许“Orlimo”访问您设备上的相机功能?')).toBeVisible()
  await page.locator('dialog').getByText('拒绝', { exact: true }).click()
  await expect(page.getByText('不能使用相机')).toBeVisible()
  await expect(page.getByText('相机权限')).toBeHidden()
})

test('a message from somebody slides in for three seconds and leads to the chats', async ({ page, signIn }) => {
  await signIn()
  await page.goto(tryout('permission'))
  await seen(page, '使用相机').waitFor()
  const banner = page.getByText('周明远')
  // The type may come as a number or as text: 7 and '7' both bring the banner in, 3 does not.
  const push = (jumpType: number | string) =>
    page.evaluate(
      (type) => window.virtualPhone.emit('push', { jumpType: type, userName: '周明远', title: '在吗？' }),
      jumpType,
    )
  await push(3)
  await expect(banner).not.toBeInViewport()
  await push('7')
  await expect(banner).toBeInViewport()
  // The next one gets its full time too.
  await page.waitForTimeout(2000)
  await push('7')
  // 2 + 1.5 = 3.5 seconds after the first message its own three seconds are over, so the banner
  // still stands only if the second message started the time anew.
  await page.waitForTimeout(1500)
  await expect(banner).toBeInViewport()
  await expect(banner).not.toBeInViewport({ timeout: 5000 })
  await push(7)
  await banner.click()
  await expect(page).toHaveURL(/message\/messageList/)
  // Notices may stand there.
  await tap(page, '系统消息')
  await push(7)
  await banner.click()
  // The address was that of the messages before the tap, so the page's content has to show that
  // the chats are back.
  await expect(seen(page, '轨迹')).toBeVisible()
})

import type { WebSocketRoute } from '@playwright/test'
import { chromium } from '../chromium'
import { expect, test } from '../phone'

test.use({
  permissions: ['microphone'],
  launchOptions: {
    executablePath: chromium(),
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  },
})

test('whatever is said is sent: right after a cancelled message, and while another waits for a connection', async ({
  page,
  signIn,
}) => {
  await signIn()
  let isInTunnel = false
  let leaveTunnel = () => {}
  await page.routeWebSocket(/phone\/chat/, (phone: WebSocketRoute) => {
    const server = phone.connectToServer()
    const held: (string | Buffer)[] = []
    phone.onMessage((message) => (isInTunnel ? held.push(message) : server.send(message)))
    leaveTunnel = () => {
      isInTunnel = false
      held.forEach((message) => server.send(message))
    }
  })
  await page.goto('/#/pages/message/messageRoom?userId=1002&conversationID=C2C1002')
  await page.locator('.qviconyuyin').click()
  const { x, y } = (await page.getByText('按住说话').boundingBox())!
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  const button = { x: x + 50, y: y + 10 }
  async function say(seconds: number) {
    await expect(page.locator('uni-toast')).toBeHidden()
    await touch('touchStart', button)
    await page.waitForTimeout(seconds * 1000)
    await touch('touchEnd')
  }
  const said = page.locator('.chat-list').getByText(/^\d+"$/)

  await touch('touchStart', button)
  await page.waitForTimeout(2000)
  await touch('touchMove', { x: 195, y: 650 })
  await expect(page.getByText('松开取消发送')).toBeVisible()
  await touch('touchEnd')
  await say(3)
  await expect(said).toHaveCount(1)

  isInTunnel = true
  await say(2.2)
  await expect(said).toHaveCount(2)
  await say(2.2)
  await expect(page.getByText('加载中')).toBeVisible()
  leaveTunnel()
  await expect(said).toHaveCount(3)
})

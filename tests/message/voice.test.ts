import type { Page, WebSocketRoute } from '@playwright/test'
import { chromium } from '../chromium'
import { expect, test } from '../phone'

test.use({
  permissions: ['microphone'],
  launchOptions: {
    executablePath: chromium(),
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  },
})

/** Lets the phone's owner talk in the chat that is open. */
async function speaker(page: Page) {
  await page.locator('.qviconyuyin').click()
  const { x, y } = (await page.getByText('按住说话').boundingBox())!
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  const hold = () => touch('touchStart', { x: x + 50, y: y + 10 })
  return {
    said: page.locator('.chat-list').getByText(/^\d+"$/),
    async say(seconds: number) {
      await expect(page.locator('uni-toast')).toBeHidden()
      const begun = page.evaluate(
        () =>
          new Promise<void>((resolve) => {
            const { start } = MediaRecorder.prototype
            MediaRecorder.prototype.start = function (...args) {
              MediaRecorder.prototype.start = start
              start.apply(this, args)
              resolve()
            }
          }),
      )
      await hold()
      // A busy machine takes its time to open the microphone.
      await begun
      await page.waitForTimeout(seconds * 1000)
      await touch('touchEnd')
    },
    async thinkBetter() {
      await hold()
      await page.waitForTimeout(2000)
      await touch('touchMove', { x: 195, y: 650 })
      await expect(page.getByText('松开取消发送')).toBeVisible()
      await touch('touchEnd')
    },
  }
}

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
  const { say, said, thinkBetter } = await speaker(page)

  await thinkBetter()
  await say(3)
  await expect(said).toHaveCount(1)

  isInTunnel = true
  await say(3.2)
  await expect(said).toHaveCount(2)
  await say(3.2)
  await expect(said).toHaveCount(3)
  leaveTunnel()
  await page.reload()
  await expect(said).toHaveCount(3)
})

test.describe(() => {
  test.use({ world: 'communities' })

  test('in a community, what is said waits for a connection until it is sent again', async ({ page, signIn }) => {
    await signIn()
    let answer = () => {}
    const isHeld = new Promise<void>((resolve) => (answer = resolve))
    await page.route('**/sendCircleMessage', async (route) => {
      await isHeld
      await route.continue()
    })
    await page.goto('/#/pages/association/associationDetail?circleId=3001')
    const { say, said } = await speaker(page)
    await say(3.2)
    await expect(page.getByText('加载中')).toBeVisible()
    await say(3.2)
    await expect(page.getByText('加载中')).toBeVisible()
    await expect(page.locator('uni-toast')).toBeHidden()
    answer()
    await expect(said).toHaveCount(2)

    await page.context().setOffline(true)
    await say(3.2)
    await expect(page.getByText('语音未发送')).toBeVisible()
    await page.getByText('圈子').first().click()
    await page.context().setOffline(false)
    await page.getByText('消息', { exact: true }).first().click()
    await page.getByText('重新发送').click()
    await expect(said).toHaveCount(3)
    await expect(page.getByText('语音未发送')).toBeHidden()
  })
})

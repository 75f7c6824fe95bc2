import type { BrowserContext, Page } from '@playwright/test'
import { expect, seen, tap, test as phones } from '../phone'
import { pictures } from './broadcast'

interface Room {
  /** Opens the live on another phone, a guest's without a number. */
  enter(phoneNumber?: string): Promise<Page>
}

/** `page` is the anchor's room, in which viewers may ask to co-host. */
const test = phones.extend<Room>({
  enter: async ({ page, browser, address, signIn, backstage }, use) => {
    const started = await backstage('anchor', { circleId: '3001', deed: 'start' })
    const { liveId, pushUrl } = started as { liveId: number; pushUrl: string }
    await backstage('strangers', { phone: '13800000001', contacts: '0', invited: '1000' })
    await signIn()
    await page.goto('/')
    await page.evaluate((data) => localStorage.setItem('liveOnAir', JSON.stringify({ type: 'object', data })), {
      liveId,
      pushUrl,
      userSign: '',
    })
    await page.goto(`/#/pages/livePlayer/wxLivePush?liveId=${liveId}&circleId=3001`)
    await press(page, '设置')
    await tap(page, '开启语音连麦')
    await tap(page, '确定')
    await expect(seen(page, '关闭语音连麦')).toBeVisible()
    await seen(page, '取消').first().click()

    const others: BrowserContext[] = []
    await use(async (phoneNumber) => {
      const phone = await browser.newContext()
      others.push(phone)
      if (phoneNumber) await signIn(phoneNumber, phone)
      const viewer = await phone.newPage()
      await viewer.goto(`${address}#/pages/livePlayer/wxLivePlayer?liveId=${liveId}`)
      return viewer
    })
    await Promise.all(others.map((phone) => phone.close()))
  },
})
test.use({ world: 'live' })

const press = (page: Page, name: string) => page.getByRole('button', { name }).tap()

async function ask(viewer: Page) {
  await press(viewer, '连麦')
  await tap(viewer, '申请语音连麦')
  await tap(viewer, '确定')
  await expect(seen(viewer, '等待接通')).toBeVisible()
}

/** So many pictures move in each room. */
async function seesPictures(rooms: Page[], count: number) {
  for (const room of rooms) {
    await expect(room.locator('video')).toHaveCount(count)
    const last = room.locator('video').last()
    const before = await pictures(last)
    await expect.poll(() => pictures(last)).toBeGreaterThan(before + 10)
  }
}

test('a viewer comes on the screen, is seen by everybody, muted, and sent off', async ({ page, enter }) => {
  const coHost = await enter('13800000002')
  const rooms = [page, await enter(), coHost]
  await ask(coHost)
  await press(page, '连麦')
  await tap(page, '连麦')
  await seesPictures(rooms, 2)

  await press(page, '布局')
  await tap(page, '宫格布局')
  // Half the screen for each.
  for (const room of rooms)
    await expect.poll(async () => (await room.locator('video').first().boundingBox())?.width).toBe(195)
  await page.mouse.click(100, 100)
  await expect(seen(page, '浮窗布局')).toHaveCount(0)

  await press(coHost, '连麦')
  await tap(coHost, '美颜美白')
  await expect(seen(coHost, '美白')).toBeVisible()
  await tap(coHost, '取消')
  await expect(seen(coHost, '开启静音')).toBeVisible()

  await tap(page, '周明远')
  await tap(page, '开启静音')
  await tap(page, '立即静音')
  await tap(coHost, '解除静音')
  await expect(seen(coHost, '主播已经把你禁音')).toBeVisible()

  await tap(page, '结束连麦')
  await tap(page, '确定')
  await seesPictures(rooms, 1)
  // What the viewer had open isn't followed by an invitation to ask again.
  await expect(seen(coHost, '申请语音连麦')).toHaveCount(0)
})

test('somebody closes the app just as another one is accepted: moments later all see the same people', async ({
  page,
  enter,
}) => {
  const first = await enter('13800000002')
  const second = await enter('13800000003')
  const guest = await enter()
  await ask(first)
  await press(page, '连麦')
  await tap(page, '连麦')
  await seesPictures([page, second, guest], 2)

  await ask(second)
  await first.context().close()
  await tap(page, '连麦')
  for (const room of [page, second, guest]) {
    await expect(seen(room, '周明远')).toHaveCount(0, { timeout: 20_000 })
    await expect(seen(room, '陈小满').first()).toBeVisible()
  }
  await seesPictures([page, second, guest], 2)
})

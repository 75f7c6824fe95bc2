/*
 * Prepares a live for tests with co-hosts: the anchor's room is open with co-hosting switched on
 * before the test begins, and `enter` brings in further phones. `ask` and `press` are the steps
 * that such tests share. The live is started backstage and handed to the page through its storage,
 * so the preview page isn't needed.
 */
import type { BrowserContext, Fixtures, Page, PlaywrightTestArgs, PlaywrightWorkerArgs } from '@playwright/test'
import { expect, seen, tap, type Phone } from '../phone'

export interface Room {
  /** Opens the live on another phone, a guest's without a number. */
  enter(phoneNumber?: string): Promise<Page>
}

/** `page` is the anchor's room, in which viewers may ask to co-host. */
export const coHostedLive: Fixtures<
  Room,
  object,
  Phone & PlaywrightTestArgs,
  { address: string } & PlaywrightWorkerArgs
> = {
  enter: async ({ page, browser, address, signIn, backstage }, use) => {
    const started = await backstage('anchor', { circleId: '3001', deed: 'start' })
    const { liveId, pushUrl } = started as { liveId: number; pushUrl: string }
    await backstage('strangers', { phone: '13800000001', contacts: '0', invited: '1000' })
    await signIn()
    // Runs before the app's own scripts on each load, so the room finds a live that is already its
    // own, and finds it again after a reload.
    await page.addInitScript((data) => localStorage.setItem('liveOnAir', JSON.stringify({ type: 'object', data })), {
      liveId,
      pushUrl,
      userSign: '',
    })
    await page.goto(`/#/pages/livePlayer/wxLivePush?liveId=${liveId}&circleId=3001`)
    await press(page, '设置')
    await tap(page, '开启语音连麦')
    await tap(page, '确定')
    // The label turns round only once co-hosting is on; viewers who asked earlier could be turned
    // away.
    await expect(seen(page, '关闭语音连麦')).toBeVisible()
    await seen(page, '取消').first().click()

    const others: BrowserContext[] = []
    // `use` returns when the test is over, and then the contexts collected here are closed. The
    // sign-in comes before the page is opened, so that the room loads with a login.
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
}

export const press = (page: Page, name: string) => page.getByRole('button', { name }).tap()

/** A viewer asks to come on the screen. */
export async function ask(viewer: Page) {
  await press(viewer, '连麦')
  await tap(viewer, '申请语音连麦')
  await tap(viewer, '确定')
  // Waits until the request is under way, so that the anchor can accept it right after this
  // returns.
  await expect(seen(viewer, '等待接通')).toBeVisible()
}

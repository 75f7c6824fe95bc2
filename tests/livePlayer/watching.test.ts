/*
 * Puts viewers in front of a live broadcast and checks what reaches them while the anchor acts. A
 * liveId comes from goLive, or from the backstage call that starts a live, and room turns it into
 * an address. The play function then changes the broadcast from outside, and the viewers' pages
 * have to follow by themselves. Viewers who are elsewhere, offline or at the login when something
 * happens must learn of it later.
 */
import { logIn } from '../login/forms'
import { expect, fill, seen, tap, test } from '../phone'
import { goLive, pictures } from './broadcast'

test.use({ world: 'communities' })

/** As most browsers have it: nothing is heard before the first tap. */
function wantTap() {
  const { play } = HTMLMediaElement.prototype
  let isTapped = false
  // Listening in the capture phase lets a tap count before the page's own handlers run, so sound
  // that is started from the tap itself is allowed.
  addEventListener('touchend', () => (isTapped = true), true)
  HTMLMediaElement.prototype.play = function () {
    return this.muted || isTapped ? play.call(this) : Promise.reject(new Error('NotAllowedError'))
  }
}

const room = (liveId: number) => `/#/pages/livePlayer/wxLivePlayer?liveId=${liveId}`

test('viewers see and hear the anchor, talk, and learn what happens', async ({
  page,
  browser,
  address,
  backstage,
  signIn,
}) => {
  const { liveId, play } = await goLive(browser, address, backstage)
  const guest = await (await browser.newContext()).newPage()
  await guest.goto(address + room(liveId).slice(1))
  await signIn('13800000003')
  // Init scripts run ahead of the page's own, so this has to be set before the room is opened.
  await page.addInitScript(wantTap)
  await page.goto(room(liveId))

  const player = page.locator('video')
  await expect.poll(() => pictures(player)).toBeGreaterThan(10)
  expect(await player.evaluate((video: HTMLVideoElement) => video.muted)).toBe(true)
  await seen(page, '聊一聊').tap()
  expect(await player.evaluate((video: HTMLVideoElement) => video.muted)).toBe(false)
  await fill(page, '聊一聊', '好茶')
  await tap(page, '发送')
  for (const phone of [page, guest]) await expect(phone.getByText('好茶')).toBeVisible()

  await play('camera')
  await expect(seen(guest, '主播关闭了镜头，请稍等～～～')).toBeVisible()
  await play('pause')
  await expect(seen(guest, '主播暂时离开，请稍等～')).toBeVisible()
  await play('resume')
  await play('camera')
  // The second 'camera' takes back the first: after 'resume' alone the camera would still be off.
  await expect(seen(guest, /请稍等/)).toHaveCount(0)

  await tap(page, '关注')
  await expect(page).toHaveURL(/associationInviteJoin/)
  await page.goBack()
  const before = await pictures(player)
  await expect.poll(() => pictures(player)).toBeGreaterThan(before + 10)

  // Whoever looks at something else when it ends finds the end there.
  await tap(page, '关注')
  // The other page must stand before the live ends, or the room could still be in front when the
  // news comes.
  await expect(seen(page, '寻找社群')).toBeVisible()
  await play('end')
  await expect(guest).toHaveURL(/endLivePlayer/)
  await expect(page).not.toHaveURL(/endLivePlayer/)
  await page.goBack()
  await expect(page).toHaveURL(/endLivePlayer/)
})

test('a room that was cut off finds out what it has missed', async ({ page, browser, address, backstage, signIn }) => {
  const { liveId, play, phone } = await goLive(browser, address, backstage)
  await signIn('13800000002')
  await page.goto(room(liveId))
  await expect.poll(() => pictures(page.locator('video'))).toBeGreaterThan(0)
  await page.context().setOffline(true)
  await expect(seen(page, '网络断开连接')).toBeVisible()
  // Both changes happen while the page is offline, so it cannot have heard of them as they
  // happened.
  await phone.close()
  await play('camera')
  await page.context().setOffline(false)
  await backstage('chatCut')
  await expect(seen(page, /请稍等/)).toBeVisible()
})

test('a guest whose live ends while they sign in is led home', async ({ page, backstage }) => {
  const play = (deed: string) => backstage('anchor', { circleId: '3001', deed }) as Promise<{ liveId: number }>
  await page.goto(room((await play('start')).liveId))
  await tap(page, '聊一聊')
  await tap(page, '确定')
  await expect(page).toHaveURL(/login\/login/)
  // The live ends with the login in front, so the guest learns of it only after signing in.
  await play('end')
  await logIn(page, '13800000002')
  await expect(seen(page, '直播已结束').first()).toBeVisible()
  await expect(page).toHaveURL(/index\/index/)
})

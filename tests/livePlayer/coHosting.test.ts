/*
 * Checks that the anchor, the co-host and a mere viewer see the same people while co-hosts come,
 * go and vanish. The `enter` fixture opens the phones, `ask` puts in the request, and the anchor
 * accepts it on `page`. `seesPictures` then goes through the rooms one after the other, and
 * demands moving pictures as well as the right number of them.
 */
import type { Page } from '@playwright/test'
import { expect, seen, tap, test as phones } from '../phone'
import { ask, coHostedLive, press, type Room } from './coHostedLive'
import { pictures } from './broadcast'

const test = phones.extend<Room>(coHostedLive)
test.use({ world: 'live' })
// Several phones film at once, without the help of a graphics card.
test.slow()

/** So many pictures move in each room. */
async function seesPictures(rooms: Page[], count: number) {
  for (const room of rooms) {
    await expect(room.locator('video')).toHaveCount(count)
    const last = room.locator('video').last()
    // A frozen picture would still count as a video. So the frame counter of the last one has to
    // grow: from 40, say, to at least 51.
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
  // Two seconds in which the viewer can still change their mind unseen.
  await expect(seen(coHost, '周明远')).toBeVisible()
  // One millisecond means now: the check must not outlast the two seconds after which the second
  // picture comes.
  await expect(coHost.locator('video')).toHaveCount(1, { timeout: 1 })
  await seesPictures(rooms, 2)

  await press(page, '布局')
  await tap(page, '宫格布局')
  // Half the screen for each.
  for (const room of rooms)
    await expect.poll(async () => (await room.locator('video').first().boundingBox())?.width).toBe(195)
  // A tap beside the sheet closes it, which the next taps in the anchor's room depend on.
  await page.mouse.click(100, 100)
  await expect(seen(page, '浮窗布局')).toHaveCount(0)

  await press(coHost, '连麦')
  await tap(coHost, '美颜美白')
  await expect(seen(coHost, '美白')).toBeVisible()
  await tap(coHost, '取消')
  // This menu stays open on the co-host's phone; 解除静音 is tapped in it once the anchor has muted
  // them.
  await expect(seen(coHost, '开启静音')).toBeVisible()

  await tap(page, '周明远')
  await tap(page, '开启静音')
  await tap(page, '立即静音')
  // The co-host can't undo what the anchor did: the tap brings only a message.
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
  // The first co-host has to be on the screen everywhere before they vanish, or their absence
  // later would prove nothing.
  await seesPictures([page, second, guest], 2)

  await ask(second)
  // Closes the whole phone without leaving the live, and the anchor accepts the second one
  // straight away, so that both changes overlap.
  await first.context().close()
  await tap(page, '连麦')
  for (const room of [page, second, guest]) {
    // Up to 40 seconds, since nobody tapped anything to take the closed phone out of the room.
    await expect(seen(room, '周明远')).toHaveCount(0, { timeout: 40_000 })
    await expect(seen(room, '陈小满').first()).toBeVisible()
  }
  // The anchor and the second co-host; a leftover of the first would make it three.
  await seesPictures([page, second, guest], 2)
})

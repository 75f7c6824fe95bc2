/*
 * Takes a guest's open album page through a live that is paused, running and over, then checks
 * that the recording resumes after a reload. The backend's state is switched behind the page's
 * back, and the page's clock is pushed on by ten seconds so that the change shows without a real
 * wait.
 */
import { expect, seen, test } from '../phone'

test.use({ world: 'album' })

test('a live goes on and ends before its guests’ eyes, and each sees its recording from where they stopped', async ({
  page,
  backstage,
}) => {
  const live = (liveStatus: number, videos = 0) => backstage('albumLive', { albumId: 1001, liveStatus, videos })
  const video = page.locator('video')
  const position = () => video.evaluate((player: HTMLVideoElement) => player.currentTime)
  await live(1)
  // Comes before the page loads, so that the page's own timers run on this clock.
  await page.clock.install()
  await page.goto('#/pages/album/albumIndex?id=1001')
  await expect(seen(page, '直播暂停中，请稍后～')).toBeVisible()

  await live(0)
  await page.clock.fastForward(10_000)
  await expect(seen(page, '点按开启声音')).toBeVisible()
  await expect.poll(position).toBeGreaterThan(0)

  await live(2, 2)
  await page.clock.fastForward(10_000)
  await expect(seen(page, '点按开启声音')).toBeHidden()
  await video.evaluate(async (player: HTMLVideoElement) => {
    player.muted = true
    await player.play()
    player.currentTime = 3
  })
  const kept = () => page.evaluate(() => Object.entries(localStorage).find(([key]) => key.startsWith('wdl_1001_'))?.[1])
  // Playback goes on after the jump to 3, so the kept second may already be 4.
  await expect.poll(kept).toMatch(/^[34]$/)
  await page.reload()
  await expect.poll(position).toBeGreaterThanOrEqual(3)
})

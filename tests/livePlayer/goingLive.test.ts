/*
 * Takes one live from the preview to its end, with a viewer watching on a second phone. On the way
 * requests are cut off by routes: the answer to a pause, the stream itself, and the call that ends
 * the live. After each the two phones have to agree again, which is seen by the texts in the room
 * and by whether the viewer's frame counter grows.
 */
import { expect, fill, seen, tap, test } from '../phone'
import { pictures } from './broadcast'

test.use({ world: 'live' })

test('an owner goes live, is seen, steps away unheard, and ends it once the connection is back', async ({
  page,
  browser,
  address,
  signIn,
}) => {
  await signIn()
  await page.goto('/#/pages/livePlayer/livePreview?circleId=3001&isWechatSubscription=0')
  await fill(page, '请输入主题', '试茶')
  await tap(page, '我已阅读并同意')
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '修改封面')
  await (await chooser).setFiles('backend/bucket/demo/people/1.png')
  await expect(seen(page, '修改封面').locator('..').locator('img')).toBeVisible()
  await tap(page, '开始')
  await expect(page).toHaveURL(/wxLivePush/)
  // Where the picture goes is for this phone alone.
  expect(page.url()).not.toContain('streams')

  // The app keeps the live that is on air in its storage; the viewer's link needs the number from
  // there.
  const { liveId } = await page.evaluate(
    () => JSON.parse(localStorage.getItem('liveOnAir')!).data as { liveId: number },
  )
  const viewers = await browser.newContext()
  await signIn('13800000002', viewers)
  const viewer = await viewers.newPage()
  await viewer.goto(`${address}#/pages/livePlayer/wxLivePlayer?liveId=${liveId}`)
  const player = viewer.locator('video')
  await expect.poll(() => pictures(player)).toBeGreaterThan(10)

  const set = (name: string) => page.getByRole('button', { name }).tap()
  // The pause gets there, but its answer gets lost.
  await page.route('**/suspendLive', (route) => route.fetch().then(() => route.abort()))
  await set('设置')
  await tap(page, '暂停直播')
  await expect(seen(viewer, '主播暂时离开，请稍等～')).toBeVisible()
  // The anchor's own video lets go of its stream while paused. This has to happen even though the
  // pause seemed to fail.
  const isSending = () => page.evaluate(() => document.querySelector('video')!.srcObject !== null)
  await expect.poll(isSending).toBe(false)
  // Loaded anew, it is still the same live, and still paused.
  await page.reload()
  await tap(page, '继续直播')
  await expect(seen(viewer, '主播暂时离开，请稍等～')).toHaveCount(0)
  // The notice going away isn't enough: new pictures must arrive after the pause.
  const before = await pictures(player)
  await expect.poll(() => pictures(player)).toBeGreaterThan(before + 10)
  // Where the room is open twice, the one that acted last holds.
  const tab = await page.context().newPage()
  await tab.goto(page.url())
  // Otherwise the next pause would lose its answer, too, and the two tabs would be compared under
  // a fault.
  await page.unroute('**/suspendLive')
  await set('设置')
  await tap(page, '暂停直播')
  await expect(seen(tab, '继续直播')).toBeVisible()
  await tap(tab, '继续直播')
  await expect(seen(page, '继续直播')).toHaveCount(0)
  // The check above passes as soon as the label is gone. This one, three seconds later, makes sure
  // that the older pause doesn't come back.
  await page.waitForTimeout(3000)
  await expect(seen(page, '继续直播')).toHaveCount(0)
  await tab.close()

  // A line that is lost comes back by itself: nobody is told to end the live.
  await page.route('**/streams/**', (route) => route.abort())
  // Blocking the address stops new requests but not a connection that already stands. The event
  // makes the app connect anew, and that fails until the route is lifted.
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await expect(seen(page, '网络断开连接')).toBeVisible()
  await page.unroute('**/streams/**')
  const lost = await pictures(player)
  await expect.poll(() => pictures(player)).toBeGreaterThan(lost + 10)

  // The call never reaches the server, so the owner must stay in the room and the viewer must
  // still see the live. The second try, with the route lifted, takes both to their closing pages.
  await page.route('**/endLive', (route) => route.abort())
  await set('结束直播')
  await tap(page, '结束直播')
  await expect(page).toHaveURL(/wxLivePush/)
  await expect(seen(viewer, /试茶|聊一聊/).first()).toBeVisible()
  await page.unroute('**/endLive')
  await set('结束直播')
  await tap(page, '结束直播')
  await expect(page).toHaveURL(/endLivePush/)
  await expect(viewer).toHaveURL(/endLivePlayer/)
})

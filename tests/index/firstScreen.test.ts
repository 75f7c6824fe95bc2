/*
 * Tests what the app shows before and while its scripts and styles arrive. A picture of the home
 * tab is kept in `localStorage` under `firstScreen` and bridges the next start, while styles and
 * page scripts come in parts, each of which can fail. Routes hold back, break or empty single
 * requests to force these cases. Most tests skip themselves when `LIVE` is set, since only the
 * built app behaves this way.
 */
import sharp from 'sharp'
import { linkedPages } from '../../src/app/linkedPages'
import { logIn } from '../login/forms'
import { expect, seen, tap, test } from '../phone'

test('the next start shows the card before any script has come, but not to the next user', async ({ page, signIn }) => {
  test.skip(Boolean(process.env.LIVE), 'the built app alone shows it')
  await signIn()
  await page.goto('/')
  // The picture is kept some time after the page has come up, and the next start depends on it.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('firstScreen'))).toBeTruthy()

  await page.route('**/*.js', () => {}) // They never come.
  // With the scripts pending the load never ends, so the test goes on as soon as the document
  // begins to arrive.
  await page.goto('/', { waitUntil: 'commit' })
  await expect(page.getByText('林晓岚', { exact: true })).toBeVisible()

  // The kept picture itself is still there; the missing token alone must keep it from being shown.
  await page.evaluate(() => localStorage.removeItem('token'))
  await page.goto('/', { waitUntil: 'commit' })
  await page.waitForTimeout(500)
  await expect(page.getByText('林晓岚', { exact: true })).toBeHidden()
})

test('where the first scripts are lost, a tap loads the app anew', async ({ page, signIn }) => {
  test.skip(Boolean(process.env.LIVE), 'the built app alone shows a home tab without them')
  await signIn()
  await page.goto('/')
  await expect.poll(() => page.evaluate(() => localStorage.getItem('firstScreen'))).toBeTruthy()

  const first = '**/first.*.js'
  await page.route(first, (route) => route.abort())
  await page.reload()
  // Lifted before the tap, so that the new load can get the script which the reload has lost.
  await page.unroute(first)
  await page.touchscreen.tap(200, 400)
  await expect(page.locator('#app').getByText('编辑名片')).toBeVisible()
})

test('whoever came in by a link reads the guide at the next start, with nothing above it', async ({ page }) => {
  test.skip(Boolean(process.env.LIVE), 'the built app alone keeps the screen')
  await page.goto('/#/pages/login/login')
  await logIn(page, '13800000001')
  await expect.poll(() => page.evaluate(() => localStorage.getItem('firstScreen'))).toBeTruthy()

  await page.goto('about:blank')
  await page.goto('/')
  await expect(page.locator('uni-swiper')).toBeVisible()
  await expect(page.getByText('林晓岚', { exact: true })).toBeHidden()

  // Past the guide, but the kept picture is of another page than the one that comes up.
  await page.evaluate(() => localStorage.setItem('launchFlag', '{"type":"boolean","data":true}'))
  await page.goto(`about:blank`)
  await page.goto(`/?launch=${encodeURIComponent('vrn://index/groupPurchasing')}`)
  await expect(page).toHaveURL(/groupPurchasing/)
  await expect(page.getByText('林晓岚', { exact: true })).toBeHidden()
})

test.describe('the document brings all styles of the first page', () => {
  test.skip(Boolean(process.env.LIVE), 'the built app alone has them in parts')
  test.use({ world: 'demo' })

  // Each linked page brings an example of its values, which makes a full address and a test of its
  // own.
  const addresses = Object.entries(linkedPages).map(([path, { example }]) => `/#${path}?${example}`)
  for (const address of ['/', ...addresses])
    test(`those that come later change nothing on ${address}`, async ({ page, signIn }) => {
      // The home tab needs a user; the linked pages are opened as a guest would see them.
      if (address === '/') await signIn()
      const sheets: string[] = []
      page.on('request', (call) => void (call.url().endsWith('.css') && sheets.push(call.url())))
      await page.goto(address)
      // Some seconds later, when all is there, or with whatever such a page loads by itself.
      await expect.poll(() => sheets).not.toEqual([])
      // Animations are stopped and moving pictures masked, so that two shots differ only by the
      // styles.
      const screen = () => page.screenshot({ animations: 'disabled', mask: [page.locator('uni-swiper, video')] })
      const before = await screen()

      // Added again at the end of the document, the rules of a sheet win over equally strong ones
      // before them, so a missing or wrongly ordered rule would change the picture. The loop runs
      // over a copy because these requests are recorded in `sheets` as well, and the list would
      // grow with every step.
      for (const url of [...sheets]) await page.addStyleTag({ url })
      // Equal points turn black in the difference, so the mean of each colour channel is 0 where
      // nothing has changed.
      const change = sharp(before).composite([{ input: await screen(), blend: 'difference' }])
      // `stats` reads the input image and ignores pending steps, so the difference is first
      // written out as an image of its own. The fourth channel, opacity, is left out below.
      const { channels } = await sharp(await change.png().toBuffer()).stats()
      // Pictures are smoothed anew, which changes their edges a little.
      expect(Math.max(...channels.slice(0, 3).map(({ mean }) => mean))).toBeLessThan(0.03)
    })
})

test('a page whose styles fail to load says so, and the next one asks for them again', async ({ page, signIn }) => {
  test.skip(Boolean(process.env.LIVE), 'the built app alone has them in parts')
  await signIn()
  // Only the first request fails; the second tab can then get what the first one missed. Its text
  // would show without styles too, so the place of the text is the proof.
  await page.route('**/index-*.css', (route) => route.abort(), { times: 1 })
  await page.goto('/')
  const tab = (name: string) => page.locator('.uni-tabbar__item', { hasText: name })
  await tab('社群').click()
  await expect(page.getByText('连接服务器超时，点击屏幕重试')).toBeVisible()
  await tab('我的').click()
  // It floats at the right edge.
  await expect.poll(async () => (await page.getByText('我的客服').boundingBox())?.x).toBeGreaterThan(300)
})

test('a page that is opened offline can be tried again, and those below it stay', async ({ page, context, signIn }) => {
  await signIn()
  await page.goto('/#/pages/index/personal')
  await seen(page, '设置').waitFor()
  await context.setOffline(true)
  await tap(page, '设置')
  // The first retry is still offline and must end in the same message, not in an empty page or a
  // dead button.
  await tap(page, '连接服务器超时，点击屏幕重试')
  await expect(seen(page, '连接服务器超时，点击屏幕重试')).toBeVisible()
  await context.setOffline(false)
  await tap(page, '连接服务器超时，点击屏幕重试')
  await expect(seen(page, '推送通知')).toBeVisible()
  await page.goBack()
  await expect(seen(page, '我的活动')).toBeVisible()
})

test('a page whose script a newer version has replaced opens at a tap', async ({ page, signIn }) => {
  test.skip(Boolean(process.env.LIVE), 'the built app alone has a version')
  await signIn()
  await page.goto('/#/pages/index/personal')
  const old = '**/personalSet.*.js'
  await page.route(old, (route) => route.fulfill({ status: 404 }))
  await tap(page, '设置')
  // The old script is missing until the document itself is asked for again. The page can therefore
  // open only if the tap loads the whole app anew, not if it merely repeats the request.
  await page.route('/', async (route) => {
    await page.unroute(old)
    await route.continue()
  })
  await tap(page, '连接服务器超时，点击屏幕重试')
  await expect(seen(page, '推送通知')).toBeVisible()
})

test('only a script of which a cut connection has left nothing is asked for once more', async ({ page, signIn }) => {
  test.skip(Boolean(process.env.LIVE), 'the built app alone has them at hand before')
  await signIn()
  // Collects the scripts and other assets that the app fetches by itself, repeated addresses
  // included.
  const asked: string[] = []
  page.on('request', (call) => {
    if (call.resourceType() === 'fetch' && call.url().includes('/assets/')) asked.push(call.url())
  })
  await page.goto('/#/pages/index/personal')
  // A request is recorded before its route is handled. The first time its address is in the list
  // once, which gives true; the second time it is there twice, which gives false.
  const isFirst = (url: string) => asked.filter((other) => other === url).length < 2
  await page.route('**/personalSet.*.js', (route) =>
    isFirst(route.request().url()) ? route.fulfill({ body: '', contentType: 'text/javascript' }) : route.continue(),
  )
  await tap(page, '设置')
  await expect(seen(page, '推送通知')).toBeVisible()
  // Keeps each entry whose address occurs more than once. Exactly two must remain, both of the
  // emptied script: it was asked for twice, and nothing else was repeated.
  expect(asked.filter((url) => !isFirst(url))).toEqual(Array(2).fill(expect.stringContaining('/personalSet.')))
})

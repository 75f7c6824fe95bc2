/*
 * Checks how an album and its full-screen viewer behave under touch, scrolling and a lost
 * connection. Some tests use a low window, so that the photos don't fit and a scroll position
 * matters. Network trouble is made in two ways: by aborting chosen requests, or by taking the
 * whole browser context offline.
 */
import { drag } from '../finger'
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'album' })

test('a like whose answer was lost is shown, and the next tap takes it back', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.goto('#/pages/album/albumIndex?id=1001')
  await page.locator('img[src*="w/400"]').first().click()
  // The filled heart stands for a like, the outlined one for none. Invisible hearts are left out,
  // since more of them can be in the document.
  const [full, empty] = ['fill', 'line'].map((form) => page.locator(`.i-ri-heart-${form}`).filter({ visible: true }))
  await page.route(
    '**/praisePhoto',
    async (route) => {
      // The request does reach the backend and just its answer is dropped. The route serves one
      // request, so the second tap goes through as usual.
      await route.fetch()
      await route.abort()
    },
    { times: 1 },
  )
  await empty.click()
  await full.click()
  await expect(empty).toBeVisible()
})

test('the most liked photos begin with the first one, also for whoever comes from deep in the album', async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 400 })
  await page.goto('#/pages/album/albumIndex?id=1001')
  // The second round begins after the list was scrolled down, so it shows that an earlier position
  // isn't taken over either.
  for (let visit = 0; visit < 2; visit++) {
    await page.locator('img[src*="w/400"]').last().scrollIntoViewIfNeeded()
    await tap(page, '热门')
    await expect(seen(page, '1')).toBeInViewport()
    await page.mouse.wheel(0, 3000)
    await expect(seen(page, '12')).toBeInViewport()
    await tap(page, '照片分组')
  }
})

test('two fingers zoom a photo and nothing else; once its edge is reached, a swipe brings the next one', async ({
  page,
}) => {
  await page.goto('#/pages/album/albumIndex?id=1001')
  await page.locator('img[src*="w/400"]').first().click()
  await expect(seen(page, '1/12')).toBeVisible()
  // Playwright's touchscreen offers single taps, so two fingers need the DevTools protocol of
  // Chromium.
  const fingers = await page.context().newCDPSession(page)
  // Each number is a finger's offset from the point 195, 400 along the diagonal, so 20 means 215,
  // 420. The place in the list is the finger's id.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...ways: number[]) =>
    fingers.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: ways.map((way, id) => ({ id, x: 195 + way, y: 400 + way })),
    })
  await touch('touchStart', 0)
  await page.waitForTimeout(400)
  await touch('touchStart', 0, 20)
  // The second finger moves from an offset of 20 to 40 while the first rests at 0, which doubles
  // the distance between them.
  for (let way = 22; way <= 40; way += 2) await touch('touchMove', 0, way)
  await touch('touchEnd', 0)
  await touch('touchEnd')

  const swipe = () => drag(page, { x: 330, y: 400 }, { x: 80, y: 400 })
  await swipe()
  // On the enlarged photo this swipe must not turn the page, and the pinch must not have opened
  // the menu for saving.
  await expect(seen(page, '1/12')).toBeVisible()
  await expect(seen(page, '保存到手机')).toHaveCount(0)
  // How many swipes it takes to reach the edge isn't fixed, so they are repeated until the second
  // photo shows.
  await expect(async () => {
    await swipe()
    await expect(seen(page, '2/12')).toBeVisible({ timeout: 500 })
  }).toPass()
})

test('whoever comes back to an album finds its photos where they were', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.setViewportSize({ width: 390, height: 400 })
  await page.goto('#/pages/album/albumIndex?id=1001')
  const last = page.locator('img[src*="w/400"]').last()
  // The position deep in the album is what has to survive the visit to the chat.
  await last.scrollIntoViewIfNeeded()
  await tap(page, '联系商家')
  await expect(page).toHaveURL(/messageRoom/)
  await page.goBack()
  await expect(last).toBeInViewport()
})

test('what a moment without a line has kept from loading comes with the line', async ({ page, context }) => {
  const pictures = page.locator('img[src*="w/400"]')
  await page.route(/w\/400/, (route) => route.abort())
  await page.goto('#/pages/album/albumIndex?id=1001')
  // Photos that failed are shown with an inline picture, so none has its real address as its
  // source yet.
  await expect(page.locator('uni-page img[src^="data:"]')).not.toHaveCount(0)
  await expect(pictures).toHaveCount(0)
  await page.unroute(/w\/400/)
  // Going offline and back makes the browser fire its online event, without a reload of the page.
  await context.setOffline(true)
  await context.setOffline(false)
  await expect(pictures).not.toHaveCount(0)

  // The small picture is there, but the viewer needs more from the network, so it first reports
  // the timeout and recovers by itself once the line is back.
  await context.setOffline(true)
  await pictures.first().click()
  await expect(seen(page, '网络超时')).toBeVisible()
  await context.setOffline(false)
  await expect(seen(page, '1/12')).toBeVisible()
})

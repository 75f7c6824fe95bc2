import { expect, seen, tap, test } from '../phone'

test.use({ world: 'album' })

test('a like whose answer was lost is shown, and the next tap takes it back', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.goto('#/pages/album/albumIndex?id=1001')
  await page.locator('img[src*="w/400"]').first().click()
  const [full, empty] = ['fill', 'line'].map((form) => page.locator(`.i-ri-heart-${form}`).filter({ visible: true }))
  await page.route(
    '**/praisePhoto',
    async (route) => {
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
  for (let visit = 0; visit < 2; visit++) {
    await page.locator('img[src*="w/400"]').last().scrollIntoViewIfNeeded()
    await tap(page, '热门')
    await expect(seen(page, '1')).toBeInViewport()
    await page.mouse.wheel(0, 3000)
    await expect(seen(page, '12')).toBeInViewport()
    await tap(page, '照片分组')
  }
})

import { expect, test } from '../phone'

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

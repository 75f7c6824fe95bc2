/*
 * Walks through the staff pages in a browser against the world named 'staff', mostly as one
 * signed-in user. A test signs in, opens a page, then disturbs something before checking what
 * still shows: a held answer, an aborted request, an edited stored record. The disturbance has to
 * be in place before the reload or tap that it is meant to affect.
 */
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'staff' })

test('a manager who taps early recruits for the own team all the same', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.goto('/#/pages/staff/index')
  await expect(seen(page, '店员1名/100名 | 员工提成8%')).toBeVisible()

  // The entries stand at once now; the shop's figures take their time.
  let answer = () => {}
  // A promise runs its executor at once, so `answer` is already the real `resolve` when the route
  // is registered. Until it is called, the handler holds the request back.
  const isAsked = new Promise<void>((resolve) => (answer = resolve))
  await page.route('**/getStaffManagementInfo', async (route) => {
    await isAsked
    await route.continue()
  })
  await page.reload()
  await tap(page, '店员招募')
  // Leaves a premature jump time to happen. The address is read once below, without retries, so it
  // would prove little straight after the tap.
  await page.waitForTimeout(300)
  expect(page.url()).toContain('staff/index')
  answer()
  await expect(page).toHaveURL(/staff\/recruit\?shopId=2001&shopTeamId=\d+/)
})

test('whoever comes without a connection finds all of the page once it is back', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.goto('/#/pages/index/personal')
  await expect(seen(page, '店长管理')).toBeVisible()
  await page.route('**/getPersonalCenterInfo', (route) => route.abort())
  await tap(page, '店长管理')
  await expect(seen(page, '重新加载')).toBeVisible()
  // The route must go before the retry, or that request would be aborted as well.
  await page.unroute('**/getPersonalCenterInfo')
  await tap(page, '重新加载')
  await expect(seen(page, '店员1名/100名 | 员工提成8%')).toBeVisible()
  await expect(seen(page, '重新加载')).toHaveCount(0)
})

test('whoever was just promoted finds what managers do, though their own record is from before', async ({
  page,
  signIn,
}) => {
  await signIn('13800000002')
  await page.goto('/#/pages/staff/index')
  await seen(page, '店员招募').waitFor()
  // Overwrites `staffLevel` alone and keeps the `type` wrapper and the other data, so nothing else
  // differs after the reload.
  await page.evaluate(() => {
    const { type, data } = JSON.parse(localStorage.getItem('userInfo')!)
    localStorage.setItem('userInfo', JSON.stringify({ type, data: { ...data, staffLevel: 1 } }))
  })
  await page.reload()
  await expect(seen(page, '店员招募')).toBeVisible()
  await expect(seen(page, '店长管理')).toBeVisible()
})

test("the shop's goods are sold on a clerk's card, and the order knows by whom", async ({ page }) => {
  await page.goto('/#/pages/index/otherIndex?userId=1003')
  await tap(page, '明前龙井')
  await expect(page).toHaveURL(/otherGoodsDetail\?.*shareUserId=1003/)
})

test('whoever was dismissed and follows an old notice finds none of what owners manage', async ({ page, signIn }) => {
  await signIn('13800000004')
  await page.goto('/#/pages/staff/index')
  await expect(seen(page, '您已不是店铺的员工')).toBeVisible()
  await expect(page).toHaveURL(/index\/index$/)
})

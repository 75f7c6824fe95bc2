/*
 * Opens one community, leaves it for another while the first one's record is still held back, and
 * checks that title, stored record and tip belong to the second.
 */
import { expect, fill, seen, sentTo, stored, tap, test } from '../phone'

test.use({ world: 'communities' })

test('a community that was left before its record came names and changes nothing of the next one', async ({
  page,
  signIn,
}) => {
  await signIn('13800000002')
  await page.goto('/#/pages/index/associationList')
  await seen(page, '茶山行').waitFor()
  await page.route('**/getCircleDetails', async (route) => {
    const response = await route.fetch()
    // The one that was left comes last.
    await page.waitForTimeout(route.request().postDataJSON().circleId == 3001 ? 2500 : 300)
    await route.fulfill({ response })
  })
  // Set up before the tap, so that the answer can't slip by unseen.
  const late = page.waitForResponse(
    (answer) => answer.url().endsWith('/getCircleDetails') && answer.request().postDataJSON().circleId == 3001,
  )
  const asked = sentTo(page, 'getCircleDetails')
  await tap(page, '茶山行')
  await asked
  await page.goBack()
  await tap(page, '读书会')
  await expect(page).toHaveTitle(/读书会/)
  await (await late).finished()
  // Gives the page time to act on the late answer; checked at once, the title would still be right
  // either way.
  await page.waitForTimeout(300)
  await expect(page).toHaveTitle(/读书会/)
  expect(await stored(page, 'circleDetail')).toMatchObject({ id: 3002 })

  await tap(page, '赞赏榜')
  await tap(page, '我要赞赏（群主）')
  await fill(page, '0.00', '5')
  await tap(page, '确定赞赏')
  const tip = sentTo(page, 'saveCircleAppreciateOrder')
  await tap(page, /^微信赞赏金额/)
  expect(await tip).toMatchObject({ circleId: '3002' })
})

/*
 * Redeems tickets at the door of an activity, once from two phones at the same time and once from
 * the list of participants. Both tests check the message as well as what the pages show
 * afterwards.
 */
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'demo' })

test('two organisers scan the same ticket: one lets its holder in, the other reads that it was used', async ({
  page,
  browser,
  baseURL,
  signIn,
}) => {
  // A context of its own keeps the second login apart from the first.
  const otherPhone = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, hasTouch: true })
  const other = await otherPhone.newPage()
  await signIn('13800000001')
  await signIn('13800000002', otherPhone)
  // Both phones have to reach the question before either confirms. Otherwise the second would load
  // a ticket already used, and its late confirmation would go untested.
  for (const phone of [page, other]) {
    await phone.goto('/#/pages/activity/ticket?activityId=1001&recommendUserId=1004')
    await tap(phone, '核销')
    await expect(seen(phone, '确定对当前用户进行核销')).toBeVisible()
  }
  await tap(page, '确定')
  await expect(seen(page, '已对当前用户核销')).toBeVisible()
  await tap(other, '确定')
  await expect(seen(other, '该入场券已核销，请勿重复核销')).toBeVisible()
  for (const phone of [page, other]) await expect(seen(phone, '核销')).toHaveCount(0)
})

test('the list of participants shows whom its ticket has just let in', async ({ page, signIn }) => {
  await signIn('13800000001')
  await page.goto('/#/pages/activity/dataAnalysis?activityId=1001')
  await seen(page, '入场券').first().click()
  await tap(page, '核销')
  await tap(page, '确定')
  await expect(seen(page, '已对当前用户核销')).toBeVisible()
  await expect(seen(page, '核销')).toHaveCount(0)
  await page.goBack()
  // Exactly one: the list has to be up to date after going back, and the other participants
  // unchanged.
  await expect(seen(page, '已核销')).toHaveCount(1)
})

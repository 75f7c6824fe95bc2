/*
 * Follows enrolments in an activity from the page's taps to the request that is sent, and checks
 * which recommender it names. One visitor comes by a link with a recommender, one opens the
 * activity without any, and one has the activity changed under an open form. The first also pays,
 * inside the mini program's iframe.
 */
import { expect, seen, sentTo, tap, test } from '../phone'

test.use({ world: 'demo' })

test('a visitor comes by a member’s link, looks at the organiser’s card, enrolls, and pays in WeChat', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn('13800000002')
  await backstage('payments', { online: '1' })
  await page.goto('/#/pages/activity/activityDetail?activityId=1001&recommendUserId=1004')
  await tap(page, '个人名片')
  await expect(seen(page, '收藏名片')).toBeVisible()
  await page.goBack()
  await tap(page, '我要报名')
  await tap(page, '都想试试')
  await tap(page, '提交报名')
  // Listening starts before the tap that sends the enrolment, so that the request can't slip by.
  // The 1004 from the link has to survive the detour to the organiser's card.
  const sent = sentTo(page, 'activityEnroll')
  await tap(page, '确定')
  expect(await sent).toMatchObject({ recommendUserId: '1004' })

  const miniProgram = page.frameLocator('iframe')
  await miniProgram.locator('dialog').getByText('付款').click()
  await expect(miniProgram.getByText('支付成功').first()).toBeVisible()
  await miniProgram.getByText('确定', { exact: true }).click()
  await expect(seen(page, '已报名')).toBeVisible()
})

test('whoever sent somebody’s card earns nothing from an activity that its reader finds alone', async ({
  page,
  signIn,
}) => {
  await signIn('13800000002')
  await page.goto('/#/pages/index/otherIndex?userId=1003&recommendUserId=1004')
  await expect(seen(page, '收藏名片')).toBeVisible()
  // Only the part after `#` differs from the last address, so the document isn't loaded anew and
  // the store lives on. A 1004 left over from the card would therefore show up in the enrolment.
  await page.goto('/#/pages/activity/activityDetail?activityId=1001')
  await tap(page, '我要报名')
  await tap(page, '都想试试')
  await tap(page, '提交报名')
  const sent = sentTo(page, 'activityEnroll')
  await tap(page, '确定')
  expect(await sent).toMatchObject({ recommendUserId: '1001' })
})

test('whoever fills in the form while the activity moves and its discount ends sees so before they pay', async ({
  page,
  signIn,
}) => {
  await signIn('13800000002')
  await page.goto('/#/pages/activity/activityEnroll?activityId=1001')
  await tap(page, '都想试试')
  // The form has already loaded with the real data; only answers from here on are altered.
  // Submitting has to ask again to notice the change.
  await page.route('**/getActivityEnrollInfo', async (route) => {
    const answer = await (await route.fetch()).json()
    Object.assign(answer.data, { startTime: '2026-07-20 18:00:00', endTime: '2026-07-21 01:00:00' })
    answer.data.enrollCostInfoVo.discountEndTime = '2026-05-31 00:00:00'
    await route.fulfill({ json: answer })
  })
  await tap(page, '提交报名')
  await tap(page, '确定')
  await seen(page, '订单内容已变化，请确认后再提交').waitFor()
  await expect(seen(page, '2026-07-20 18:00 至 2026-07-21 01:00 ¥68')).toBeInViewport()
  // The pattern is anchored, so it counts texts that begin with the word for discount. With the
  // discount over, ¥68 is left as the price.
  await expect(seen(page, /^折扣/)).toHaveCount(0)
})

/*
 * Tests of what a community's hub does with people: inviting contacts, removing members, handing
 * the community over, drawing lots and signing in. They start from `openHub`, except for the
 * sign-in, which opens its own page. Many check a figure or a page after coming back to it, since
 * the action before has to show there too.
 */
import { expect, seen, tap, test } from '../phone'
import { openHub } from './hub'

test.use({ world: 'communities' })

test('a member’s contacts apply where joining is reviewed; where it has a price, the page says so and closes', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn('13800000002')
  await openHub(page, 3002)
  await tap(page, '邀请我的人脉进群')
  await expect(seen(page, '陈小满')).toBeVisible()
  await tap(page, '全选')
  // The button counts who is ticked; after the invitation it is back at 0, and tapping it then
  // only brings a complaint.
  await tap(page, '邀请(1)')
  await expect(seen(page, '已为1位人脉提交入群申请，请等待审核')).toBeVisible()
  await expect(seen(page, '申请中')).toBeVisible()
  await tap(page, '邀请(0)')
  await expect(seen(page, '请选择要邀请的人')).toBeVisible()

  await page.goBack()
  const refused = { code: 2222, message: '付费社群不能直接邀请人脉' }
  // The list itself is refused, so the page has nothing to show: it passes on the backend's
  // message and leads back to the hub.
  await backstage('next', { url: 'circle-service/circle/getMyContactsList', ...refused })
  await tap(page, '邀请我的人脉进群')
  await expect(seen(page, refused.message).first()).toBeVisible()
  await expect(page).toHaveURL(/associationManger\?/)
})

test('who is ticked stays so while others are searched for; once removed, they stand in the figures', async ({
  page,
  signIn,
}) => {
  await signIn()
  await openHub(page, 3003)
  await tap(page, '查看群员名片')
  const search = page.locator('input').filter({ visible: true })
  for (const name of ['周明远', '陈小满']) {
    await search.fill(name)
    await expect(seen(page, name)).toBeVisible()
    // Until the search has narrowed the list to one person, the click could tick somebody else.
    await expect(page.locator('.sar-checkbox').filter({ visible: true })).toHaveCount(1)
    await page.locator('.sar-checkbox').filter({ visible: true }).click()
  }
  // The first one ticked is no longer in the list by now, but still counts and is removed as well.
  await tap(page, '删除(2)')
  await tap(page, '确定')
  await expect(seen(page, '删除成功')).toBeVisible()
  await search.fill('')
  await expect(seen(page, '林晓岚')).toBeVisible()
  await expect(seen(page, '周明远')).toHaveCount(0)
  await expect(seen(page, '删除(0)')).toBeVisible()

  await page.goBack()
  await tap(page, '群数据')
  // Today's second figure is that of the members who left, the two just removed.
  await expect(page.getByText('今日：').nth(1).locator('..')).toHaveText('今日：2')
  await seen(page, '退群成员').last().click()
  const chart = page.locator('.line-chart')
  const { width, height } = (await chart.boundingBox())!
  await expect(async () => {
    // Today is the last point of the chart, at its right edge. The tap is repeated because the
    // chart may not be drawn yet when the first one comes.
    await chart.tap({ position: { x: width - 5, y: height / 2 } })
    await expect(seen(page, '退群成员：2')).toBeVisible({ timeout: 300 })
  }).toPass()
})

test('whoever hands the community over lands on its home, with a member’s hub behind it', async ({ page, signIn }) => {
  await signIn()
  await openHub(page, 3001)
  await tap(page, '群主转让')
  await tap(page, '周明远')
  await expect(page.getByText('你确定选择 "周明远" 为新群主？ 你将放弃群主身份')).toBeVisible()
  await tap(page, '确定')
  await expect(page).toHaveURL(/associationDetail/)
  // The hub is opened afresh and must now offer what a member may do, with nothing left of the
  // owner's rights.
  await tap(page, '更多')
  await expect(seen(page, '邀请我的人脉进群')).toBeVisible()
  await expect(seen(page, '群主转让')).toHaveCount(0)
  // Only owners and managers look through everybody's sign-ins.
  await page.goto('/#/pages/association/associationSignInRecord')
  await expect(seen(page, '还没有人签到')).toBeVisible()
  await expect(seen(page, '搜索')).toHaveCount(0)
})

test('one press draws once: whoever comes back to the page, or loads it again, sees the same winner', async ({
  page,
  signIn,
}) => {
  await signIn()
  await openHub(page, 3001)
  await tap(page, '幸运抽奖')
  const inputs = page.getByRole('textbox').filter({ visible: true })
  await inputs.first().fill('100%')
  await page.locator('input[type=number]').fill('3')
  await tap(page, '开始转动抽奖')
  // Three winners are more than the community has members, so nothing is drawn yet.
  await expect(seen(page, '中奖人数不能大于群人数')).toBeVisible()
  await page.locator('input[type=number]').fill('1')
  await tap(page, '开始转动抽奖')
  await tap(page, '开奖')
  const result = page.getByText('获得100%等奖；中奖人数：1人')
  await expect(result).toBeVisible()
  // Counting starts after the only draw that is wanted, so any request from here on is one too
  // many.
  let draws = 0
  page.on('request', (request) => void (draws += request.url().endsWith('/circleLuckDraw') ? 1 : 0))
  await tap(page, '抽奖结束，重新抽奖')
  await expect(page).toHaveURL(/associationManger\?/)
  // From the hub two steps forward lead over the lottery's form to its result.
  await page.evaluate(() => history.go(2))
  await expect(result).toBeVisible()
  await page.reload()
  await expect(result).toBeVisible()
  expect(draws).toBe(0)
})

test('whoever leaves the sign-in page open over midnight signs in for the new day', async ({
  page,
  signIn,
  backstage,
}) => {
  // Page and backend have clocks of their own, so both are set to the same minute; otherwise the
  // sign-in could fall on another day than the page shows.
  await page.clock.install({ time: '2026-06-01T23:59:00+08:00' })
  await backstage('world', { name: 'communities', time: '2026-06-01 23:59' })
  await signIn('13800000002')
  await page.goto('/#/pages/association/associationSignIn?circleId=3002')
  const button = page.locator('img[src*=qiandao]')
  await button.click()
  await expect(seen(page, '签到成功')).toBeVisible()
  await expect(button).toHaveCount(0)
  // Goes from 23:59:00 to 00:00:01, just past midnight, and the button must return without loading
  // the page again.
  await page.clock.runFor(61_000)
  await expect(button).toBeVisible()
})

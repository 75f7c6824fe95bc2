/*
 * Scrolls down long pages, opens, drags or changes something there, and checks where the page
 * stands afterwards. Coming back or opening something on top has to keep the place, while another
 * city or another search has to begin at the top. Most checks first wait until the page has really
 * scrolled, since a page that never moved would keep its place without any merit.
 */
import { drag } from '../finger'
import { expect, field, seen, tap, test } from '../phone'

test.use({ world: 'demo' })

test('whoever opens a row far down a long list finds it there when they come back, and more below', async ({
  page,
  signIn,
}) => {
  await signIn()
  await page.goto('#/pages/associationManger/associationMangerUser?circleId=3001')
  const rows = page.locator('.rounded', { has: page.getByText('加微信') }).filter({ visible: true })
  // Turns the wheel again and again until enough rows are there, as the list grows only while it
  // is scrolled.
  const scrollTo = (count: number) =>
    expect(async () => {
      await page.mouse.wheel(0, 2000)
      expect(await rows.count()).toBeGreaterThanOrEqual(count)
    }).toPass()
  await scrollTo(60)
  // Counted from zero, so this is the 59th row, close to the end of the 60 that are loaded at
  // least.
  const row = rows.nth(58)
  await row.scrollIntoViewIfNeeded()
  const text = await row.textContent()
  await row.locator('img').click()
  await expect(seen(page, '返回我的名片')).toBeVisible()

  // Has to listen before the step back sets the request off. Requests without a body have no data
  // to read, hence the question mark.
  const renewed = page.waitForResponse((answer) => answer.request().postDataJSON()?.toPage === 3)
  await page.goBack()
  await renewed
  // The row is looked up by its position again, so the same text means that the rows before it are
  // back as well.
  await expect(row).toHaveText(text!)
  await expect(row).toBeInViewport()
  await scrollTo(80)
})

test('whoever opens a sheet from further down is still there afterwards', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.goto('#/pages/shop/otherGoodsDetail?goodsId=200101')
  await seen(page, '评价').scrollIntoViewIfNeeded()
  await page.mouse.wheel(0, 300)
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(200)
  await tap(page, '立即购买')
  await expect(page.locator('.sar-popup').filter({ visible: true })).toBeVisible()
  // Pictures that come late may have moved it on.
  expect(await page.evaluate(() => scrollY)).toBeGreaterThan(200)
})

test('a finger that drags on a question leaves the page beneath where it is', async ({ page, signIn }) => {
  await signIn()
  await page.goto('#/pages/associationManger/associationMangerUser?circleId=3001')
  await seen(page, '交换名片').first().click()
  const { x, y } = (await seen(page, '是否确认申请交换名片？').boundingBox())!
  // Starts 9 pixels inside the text and moves up to 200 above its corner, which would scroll the
  // list if the question let the drag through.
  await drag(page, { x: x + 9, y: y + 9 }, { x, y: y - 200 })
  await page.waitForTimeout(300)
  expect(await page.evaluate(() => scrollY)).toBe(0)
})

test('whoever answers a comment from further down still sees it', async ({ page, signIn }) => {
  await signIn()
  await page.goto('#/pages/journal/journalDetail?journalId=1002&seeUserId=1001')
  const comment = seen(page, '下午开会走不开，帮我留一泡。')
  await comment.scrollIntoViewIfNeeded()
  // Measured after the scrolling and before the tap, so that neither the focus nor the typing may
  // move the comment by a single pixel.
  const { y } = (await comment.boundingBox())!
  await comment.click()
  await expect(page.locator('textarea')).toBeFocused()
  await page.keyboard.type('好')
  expect((await comment.boundingBox())!.y).toBe(y)
})

test('another city, chosen from further down, begins at its first jobs in each tab', async ({ page, signIn }) => {
  await signIn()
  await page.goto('#/pages/dispatchOrder/dispatch')
  await tap(page, '已结束')
  await expect(seen(page, '查看详情').first()).toBeVisible()
  await page.mouse.wheel(0, 700)
  // Both tabs are scrolled before the city changes, this one beyond 600 and the next beyond 1000,
  // so that each has a place to lose.
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(600)
  await tap(page, '进行中')
  await page.mouse.wheel(0, 2000)
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(1000)
  await tap(page, '活动城市')
  await tap(page, '杭州市')
  await expect(page.getByPlaceholder('请输入关键词').filter({ visible: true })).toBeInViewport()
  await expect(seen(page, '查看详情').first()).toBeInViewport()

  // Moves the shown tab once more, so that the other one has to come to its own first jobs from a
  // page that isn't at its top.
  await page.mouse.wheel(0, 300)
  await tap(page, '已结束')
  await expect(seen(page, '查看详情').first()).toBeInViewport()
})

test('a community’s demands are found where they were left, also after a look at its talk', async ({
  page,
  signIn,
}) => {
  await signIn()
  await page.goto('#/pages/association/associationDetail?circleId=3001')
  await tap(page, /^圈子/)
  const demand = seen(page, '找一家愿意做长期包装的茶园')
  await demand.scrollIntoViewIfNeeded()
  await page.mouse.wheel(0, 200)
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(600)
  await tap(page, '消息')
  await expect(demand).toBeHidden()
  await tap(page, /^圈子/)
  await expect(demand).toBeInViewport()
})

test('another search, made from further down, begins at the first ones', async ({ page, signIn }) => {
  await signIn()
  // In so low a window a few results are enough to scroll.
  await page.setViewportSize({ width: 390, height: 300 })
  await page.goto('#/pages/association/associationListAdd?type=1')
  await field(page, '搜索').fill('茶')
  await expect(page.locator('uni-page img').nth(5)).toBeAttached()
  // The wheel turns whatever lies under the mouse, so the mouse has to be over the page first.
  await page.mouse.move(200, 200)
  await page.mouse.wheel(0, 300)
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(100)
  // Emptying the field counts as another search too.
  await field(page, '搜索').fill('')
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(0)
})

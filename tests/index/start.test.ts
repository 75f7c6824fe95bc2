/*
 * Starts the app in different ways and checks where it ends up: for the first time, through a link
 * that the phone hands over, and with pushes arriving in front and in the background. The virtual
 * phone in the page records what the app asks of it, and the tests read that record.
 */
import type {} from '../../src/platform/virtualPhone'
import { expect, stored, test } from '../phone'

test('the first run shows the guide once, without asking the backend anything', async ({ page }) => {
  const calls: string[] = []
  page.on('request', (request) => /-service\//.test(request.url()) && calls.push(request.url()))

  await page.goto('/')
  await expect(page.locator('uni-swiper-item')).toHaveCount(5)
  // Four swipes to the left, each from 300 to 40, lead from the first of the five slides to the
  // last.
  for (let slide = 1; slide < 5; slide++) {
    await page.mouse.move(300, 400)
    await page.mouse.down()
    await page.mouse.move(40, 400, { steps: 5 })
    await page.mouse.up()
  }
  expect(calls).toEqual([])
  await page.getByText('立即体验').click()
  // The home tab leads whoever isn't signed in on.
  await expect(page).toHaveURL(/pages\/login\/login/)
  expect(await stored(page, 'launchFlag')).toBe(true)

  await page.goto('/')
  await expect(page).toHaveURL(/pages\/login\/login/)
})

// The first link has its path encoded, with %2F for the slash. A lone % can't be decoded and
// no/such/page leads nowhere, so both have to end on the home page.
for (const [link, opened] of [
  ['vrn://album%2FalbumIndex%3Fid%3D7', 'pages/album/albumIndex?id=7'],
  ['vrn://index/groupPurchasing', 'pages/index/groupPurchasing'],
  ['vrn://message/messageList', 'pages/message/messageList'],
  ['vrn://%', 'pages/index/index'],
  ['vrn://no/such/page', 'pages/index/index'],
  ['vrn://index/index', 'pages/index/index'],
]) {
  test(`a phone that opens the app with ${link} ends on ${opened}`, async ({ page, signIn }) => {
    await signIn()
    // Listens before the start. For links to other pages the request may never come, and the catch
    // keeps that from failing the test.
    const lists = page.waitForRequest('**/getJournalList').catch(() => {})
    await page.goto(`/?launch=${encodeURIComponent(link)}`)
    await expect(page).toHaveURL(new RegExp(`#/${opened.replace('?', '\\?')}$`))
    if (opened === 'pages/index/index') await lists
  })
}

test('a push becomes a notification only while the app is in the background', async ({ page, backstage }) => {
  const payload = { title: '新消息', body: '你好', jumpType: 3 }
  const push = () => backstage('push', { payload: JSON.stringify(payload) })
  const deeds = () => page.evaluate(() => window.virtualPhone.deeds)
  await page.goto('/')
  // The title shows that a push has reached the page, which the empty record of deeds alone
  // couldn't tell.
  await page.evaluate(() => window.virtualPhone.on('push', () => (document.title = 'pushed')))
  await expect(async () => {
    await push()
    await expect(page).toHaveTitle('pushed', { timeout: 200 })
  }).toPass()
  expect(await deeds()).toEqual([])

  await page.evaluate(() => window.virtualPhone.cover(true))
  await push()
  // The badge says 1 although pushes came before, so those in the foreground weren't counted.
  await expect.poll(deeds).toEqual([
    { what: 'notification', details: payload },
    { what: 'badge', details: 1 },
  ])
})

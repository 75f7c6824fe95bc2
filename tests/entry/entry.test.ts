/*
 * Opens the app by scanned codes, links, another app's launch argument and tapped pushes, then
 * compares the framework's whole stack of pages and the values that the top page received.
 * Comparing the stack, not just the address, also shows what lies below and whether a page was
 * opened twice.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../phone'

const code = (text: string) => encodeURIComponent(`https://api.orlimo.example/${text}`)
/**
 * The stack is listed from the bottom up, so a target in second place lies over the home tab.
 */
const opened = (page: Page) => page.evaluate(() => getCurrentPages().map(({ route }) => route))
const query = (page: Page) => page.evaluate(() => (getCurrentPages().at(-1) as unknown as { options: object }).options)

const invitation = 'pages/association/associationInviteJoin'

// In `index/8_12_99_12` the third part, 99, arrives as `circleId`. The link has no `shareUserId`,
// and its `recommendUserId` must not be handed on. In the last row the text is encoded once with
// the whole address, so "&" and "#" must not cut it short.
for (const [name, entry, target, values] of [
  ['code', `q=${code('index/8_12_99_12')}`, invitation, { circleId: '99', shareUserId: '12' }],
  ['link', 'pageType=8&recommendUserId=12&circleId=99', invitation, { circleId: '99' }],
  ['text with "&" and "#"', `q=${code('index/12_5_a&b#c%')}`, 'pages/assemble/shareAssemble', { orderNum: 'a&b#c%' }],
] as const) {
  test(`a ${name} opens its page on top of the home tab`, async ({ page, signIn }) => {
    await signIn()
    await page.goto(`/#/pages/index/index?${entry}`)
    await expect.poll(() => opened(page)).toEqual(['pages/index/index', target])
    expect(await query(page)).toEqual(values)
  })
}

test("another app's link to the home tab keeps its values", async ({ page, signIn }) => {
  await signIn()
  const launchArgument = `vrn://${encodeURIComponent('index/index?pageType=8&recommendUserId=12&circleId=99')}`
  // Init scripts run before those of the page, so the app finds the argument as it starts.
  await page.addInitScript(
    (link) => sessionStorage.setItem('virtual phone ', JSON.stringify({ launchArgument: link })),
    launchArgument,
  )
  await page.goto('/')
  await expect.poll(() => opened(page)).toEqual(['pages/index/index', invitation])
  expect(await query(page)).toEqual({ circleId: '99' })
})

test('a broken code opens nothing, and a tapped push still opens its page, once', async ({ page, signIn }) => {
  await signIn()
  // `%25` decodes to a lone "%", and decoding that once more would throw.
  await page.goto('/#/pages/index/index?q=%25')
  await expect(page.getByText('林晓岚').first()).toBeVisible()
  // A second load of the home tab.
  await page.evaluate(() => uni.reLaunch({ url: '/pages/index/index?q=%' }))
  await expect.poll(() => opened(page)).toEqual(['pages/index/index'])
  await page.evaluate(() => window.virtualPhone.emit('tap', { jumpType: '17', activityId: 3 }))
  await expect.poll(() => opened(page)).toEqual(['pages/index/index', 'pages/activity/activityDetail'])
  // Values travel in an address, so the number 3 arrives as the text "3".
  expect(await query(page)).toEqual({ showNav: 'true', activityId: '3' })
})

test('a push about messages leads to the tab with its pane', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/index/index')
  await expect(page.getByText('林晓岚').first()).toBeVisible()
  await page.evaluate(() => window.virtualPhone.emit('tap', { jumpType: 0 }))
  // A tab takes the place of the whole stack: no home tab remains below it.
  await expect.poll(() => opened(page)).toEqual(['pages/message/messageList'])
  expect(await query(page)).toEqual({ swiperCurrent: '1' })
})

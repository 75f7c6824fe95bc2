/*
 * Follows links, another app's launch address and pushes to the page that they name, for users and
 * guests, and checks the address shown at the end. Many tests also go back or wait, because what
 * lies below, or comes up later by itself, matters as much as the page that opens first.
 */
import type {} from '../../src/platform/virtualPhone'
import { logIn } from '../login/forms'
import { expect, test } from '../phone'

/**
 * The end of the pattern matters: of the four values in `link` only these two may reach the page.
 */
const invitation = /#\/pages\/association\/associationInviteJoin\?circleId=99&shareUserId=12$/

const link = 'pageType=8&recommendUserId=12&circleId=99&shareUserId=12'

test('a shared link opens its page on top of the home tab', async ({ page, signIn }) => {
  await signIn()
  await page.goto(`/#/pages/index/index?${link}`)
  await expect(page).toHaveURL(invitation)
  await page.goBack()
  await expect(page).toHaveURL(/#\/pages\/index\/index/)
})

test('a shared link leads visitors to its page too', async ({ page }) => {
  await page.goto(`/#/pages/index/index?${link}`)
  await expect(page).toHaveURL(invitation)
})

test('a shared link opens nothing over the login that a guest has tapped, and its page after it', async ({ page }) => {
  await page.goto(`/#/pages/index/index?${link}`)
  await page.getByText('去登录').click()
  await expect(page).toHaveURL(/login\/login/)
  // Nothing marks the absence of a late page, so the test waits long enough for one to come up
  // over the login.
  await page.waitForTimeout(2500)
  await expect(page).toHaveURL(/login\/login/)
  await logIn(page, '13800000001')
  // The link must be remembered through the login, which itself is reached by a tap.
  await expect(page).toHaveURL(invitation)
})

test('an address puts nothing on a page but its values, as they were', async ({ page }) => {
  // If a value were set on the page's element under its own name, this one would become an image
  // with the source "x".
  await page.goto(`/#/pages/login/login?innerHTML=${encodeURIComponent('<img src=x onerror=alert()>')}`)
  await expect(page.getByText('新用户注册')).toBeVisible()
  await expect(page.locator('[src=x]')).toHaveCount(0)
  // `%252F` decoded once is `%2F`, and decoded twice it is "/". The text on the page shows that it
  // happens exactly once.
  await page.goto('/#/pages/customerService/serviceDetails?id=1&title=a%252Fb')
  await expect(page.getByText('a%2Fb')).toBeVisible()
})

test('a link leads to its page also when the login has ended; the home tab then asks for a new one', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn()
  // The next request for the user's record is answered as if the login had ended.
  await backstage('next', { url: 'user-service/user/getUserInfo', code: '1005' })
  await page.goto(`/#/pages/index/index?${link}`)
  await expect(page).toHaveURL(invitation)
  // The page of the link stays open even though the login has ended; the new login is due only
  // when the user returns to the home tab.
  await page.waitForTimeout(1000)
  await expect(page).toHaveURL(invitation)
  await page.goBack()
  await expect(page).toHaveURL(/login\/login/)
})

test('links open one page after the other, and one that names none leads home', async ({ page, signIn }) => {
  await signIn()
  // Both addresses name the same page and differ in the title alone, so the second must open a new
  // page and not just refill the first.
  const subject = (name: string) => `/#/pages/customerService/serviceDetails?id=1&title=${name}`
  for (const name of ['账号与登录', '购物与订单']) {
    await page.goto(subject(name))
    await expect(page.getByText(name, { exact: true })).toBeVisible()
  }
  await page.goBack()
  await expect(page.getByText('账号与登录').filter({ visible: true })).toBeVisible()
  await page.goto('/#/pages/no/such/page')
  await expect(page.getByText('林晓岚').first()).toBeVisible()
})

test("another app's link leads a guest to its page", async ({ page }) => {
  // Marks the guide as seen; otherwise a first start would show it.
  await page.addInitScript(() => localStorage.setItem('launchFlag', '{"type":"boolean","data":true}'))
  await page.goto(
    `/?launch=${encodeURIComponent('vrn://association/associationInviteJoin?circleId=99&shareUserId=12')}`,
  )
  await expect(page.getByText('去登录')).toBeVisible()
  await expect(page).toHaveURL(invitation)
  // A guest has no home tab to return to, so the login lies below.
  await page.goBack()
  await expect(page).toHaveURL(/login\/login/)
})

test("another app's link to the home tab keeps its values", async ({ page, signIn }) => {
  await signIn()
  // Encoded twice, once as part of the launch address and once as a value of this one. If the
  // inner "&" were read too early, all values but the first would be lost.
  const launch = `vrn://${encodeURIComponent(`index/index?${link}`)}`
  await page.goto(`/?launch=${encodeURIComponent(launch)}`)
  await expect(page).toHaveURL(invitation)
})

// The type comes both as text and as a number. The second row ends without `activityId`, although
// the push carries it.
for (const [jumpType, opened] of [
  ['17', /activity\/activityDetail\?showNav=true&activityId=3$/],
  [0, /message\/messageList\?swiperCurrent=1$/],
] as const) {
  test(`after a broken code, a tapped push with jumpType ${jumpType} still opens its page`, async ({
    page,
    signIn,
  }) => {
    await signIn()
    await page.goto('/#/pages/index/index?q=%')
    await expect(page.getByText('林晓岚').first()).toBeVisible()
    await expect(page).toHaveURL(/index\/index/)
    await page.evaluate((type) => window.virtualPhone.emit('tap', { jumpType: type, activityId: 3 }), jumpType)
    await expect(page).toHaveURL(opened)
  })
}

for (const [name, address] of [
  ['its own address', 'livePlayer/liveOrder?id=99&circleId=1'],
  ['the home tab', 'index/index?pageType=26&recommendUserId=12&id=99&circleId=1'],
])
  test(`a guest whose link leads by ${name} to what is over reads so for as long as they like`, async ({ page }) => {
    await page.goto(`/#/pages/${address}`)
    await expect(page.getByText('该直播预告已取消')).toBeVisible()
    // Guests must not be sent to the login by a timer; only their own tap may lead there.
    await page.waitForTimeout(2500)
    await expect(page).toHaveURL(/liveOrder/)
    await page.getByText('去登录').click()
    await expect(page).toHaveURL(/login\/login/)
  })

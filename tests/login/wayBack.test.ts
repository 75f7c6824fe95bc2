/*
 * Follows people whose way is broken by a login and checks that they get back to where they were,
 * with what they had written and with the person who invited them. Reloads, second tabs and second
 * browsers take away what a running page remembers, so that only addresses and stored data can
 * carry it on. The other half of the rule is checked too: none of it may come up for a different
 * user.
 */
import type { Page } from '@playwright/test'
import { expect, field, type Phone, seen, sentTo, tap, test, tryout } from '../phone'
import { logIn, register } from './forms'

/** A page that somebody was sent to, with a query that is easily torn up on the way. */
const query = { try: 'login', circleId: '99', name: '茶 & 100%=a/b+?' }
/**
 * Keeps only the path of the tryout and gives it the query above. URLSearchParams escapes the
 * name, so its space becomes + and its own + becomes %2B.
 */
const invitation = `${tryout('login').split('?')[0]}?${new URLSearchParams(query)}`
const isBack = (page: Page) =>
  expect
    .poll(() => {
      // The first ? after the # ends the path. The values are compared decoded, so it does not
      // matter whether a space travels as + or as %20.
      const [, path, values] = /#(.*?)\?(.*)/.exec(page.url())!
      return [path, Object.fromEntries(new URLSearchParams(values))]
    })
    .toEqual(['/tryouts/page', query])

test('whoever registers on the way and makes a first card comes back to where it was asked for, and from there home', async ({
  page,
  backstage,
}) => {
  await page.goto(`/${invitation}`)
  await page.getByText('加入社群').click()
  await expect(page.getByText('你还未登录，请先登录')).toBeVisible()
  await register(page, backstage, '13900000001')
  await isBack(page)
  await expect(page.getByText('小满')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/pages\/index\/index$/)
})

/** Somebody writes a post, and its call hears that the login has ended. */
async function writeUntilItEnds(page: Page, backstage: Phone['backstage'], code = 1005) {
  await page.goto('/#/pages/index/index')
  await page.goto('/#/pages/journal/journalEdit')
  await page.locator('textarea').fill('今天开炒')
  // Only the next call to this url gets the answer, so it must be in place before the post is
  // sent.
  await backstage('next', { url: 'user-service/journal/addJournal', code, message: '登录已过期，请重新登录' })
  await tap(page, '发布日志')
}

for (const code of [1005, 1007])
  test(`a login that ends (${code}) lies over what is being written, which is sent after the next one`, async ({
    page,
    signIn,
    backstage,
  }) => {
    await signIn()
    await writeUntilItEnds(page, backstage, code)
    // With 1007 a dialog has to be confirmed before the login opens; with 1005 it opens by itself.
    if (code === 1007) await tap(page, '确定')
    await logIn(page, '13800000001')
    await expect(page).toHaveURL(/journalEdit$/)
    await expect(page.locator('textarea')).toHaveValue('今天开炒')
    const sent = sentTo(page, 'addJournal')
    await tap(page, '发布日志')
    // The text is sent percent-encoded, so the expected value is encoded in the same way.
    expect(await sent).toMatchObject({ content: encodeURI('今天开炒') })
  })

// For the second user the list is empty because the home page has no textarea at all, not because
// a textarea is blank.
for (const [whose, user, url, texts] of [
  ['its own user', '13800000001', /journalEdit$/, ['今天开炒']],
  ['nobody else', '13800000002', /pages\/index\/index$/, []],
] as const)
  test(`a phone that has reloaded the login hands a text back to ${whose}`, async ({ page, signIn, backstage }) => {
    await signIn()
    await writeUntilItEnds(page, backstage)
    await expect(page).toHaveURL(/login\/login/)
    // Whatever the running app held is lost here, so the text can only come back from what the
    // browser has stored.
    await page.reload()
    await logIn(page, user)
    await expect(page).toHaveURL(url)
    await expect
      .poll(() => page.locator('textarea').evaluateAll((all) => all.map((text) => (text as HTMLTextAreaElement).value)))
      .toEqual(texts)
  })

test('whoever signs in by a second tab holds the first one, too', async ({ page, signIn, context }) => {
  await signIn()
  await page.goto('/#/pages/card/cardEdit')
  await expect(seen(page, '林晓岚')).not.toHaveCount(0)
  // A tab of the same context shares its localStorage with the first, which is how a login in one
  // can reach the other.
  const second = await context.newPage()
  await second.goto('/#/pages/login/login')
  await logIn(second, '13800000002')
  await expect(page).toHaveURL(/pages\/index\/index$/)
  await expect(seen(page, '周明远')).not.toHaveCount(0)
  await expect(page.getByText('林晓岚')).toHaveCount(0)

  // Both tabs are signed in when the first one logs out. The first then waits at the login until
  // the second signs in, and has to leave it untouched.
  for (const tab of [page, second]) await tab.goto('/#/pages/personal/personalSet')
  await tap(page, '退出')
  await tap(page, '确定')
  await expect(page).toHaveURL(/login\/login/)
  await second.goto('/#/pages/login/login')
  await logIn(second, '13800000001')
  await expect(page).toHaveURL(/pages\/index\/index$/)
})

test('whoever has sent a card is still known as the inviter once a phone has reloaded it, and the login', async ({
  page,
  backstage,
}) => {
  await page.goto('/#/pages/index/index?pageType=0&recommendUserId=1002&userId=1001')
  await seen(page, '收藏名片').waitFor()
  // This reload and the one at the login each wipe the running app, so the inviter's id has to
  // outlive both.
  await page.reload()
  await tap(page, '收藏名片')
  await expect(page).toHaveURL(/login\/login/)
  await page.reload()
  const sent = sentTo(page, 'registerOrSetPassword')
  await register(page, backstage, '13900000001')
  expect(await sent).toMatchObject({ recommendUserId: '1002' })
})

test('whoever registers by a link on a phone whose former login has run out comes back to it, and its sender is known', async ({
  page,
  signIn,
  backstage,
  browser,
  baseURL,
}) => {
  await signIn()
  await page.goto('/#/pages/member/agreement')
  // The user's other stored data stays, so the app still takes them for signed in until the
  // backend refuses the token.
  await page.evaluate(() => localStorage.setItem('token', 'run out'))
  await page.goto('/#/pages/index/otherIndex?userId=1003&recommendUserId=1002')
  await expect(page).toHaveURL(/login\/login/)
  // Some send the login's address on to their computer.
  const computer = await browser.newContext({ baseURL })
  // The new context shares no storage with the phone: the target and the inviter's id can only
  // have come in the login's address.
  const newcomer = await computer.newPage()
  await newcomer.goto(page.url())
  const sent = sentTo(newcomer, 'registerOrSetPassword')
  await register(newcomer, backstage, '13900000001')
  expect(await sent).toMatchObject({ recommendUserId: '1002' })
  await expect(newcomer).toHaveURL(/otherIndex\?userId=1003/)
  await computer.close()
})

test('the address of somebody whose login has ended is never shown to the next user, however often it was sent', async ({
  page,
  signIn,
}) => {
  await signIn()
  const address = {
    id: 1,
    userName: '林妈妈',
    phone: '13800001099',
    province: '浙江省',
    city: '',
    area: '',
    address: '清波街',
  }
  await page.goto('/#/pages/personal/personalSetAddress')
  await seen(page, '新增收货地址').waitFor()
  // The whole address travels in the page's query, so any return target that names this page
  // carries private data along.
  await page.goto(`/#/pages/personal/personalSetNewAddress?item=${encodeURIComponent(JSON.stringify(address))}`)
  await page.evaluate(() => localStorage.setItem('token', 'run out'))
  await tap(page, '保存')
  await expect(page).toHaveURL(/login\/login/)
  // Going back and saving once more asks for the login a second time, so that the return target is
  // also made from a page that has been through it before.
  await page.goBack()
  await tap(page, '保存')
  await expect(page).toHaveURL(/login\/login/)
  await page.reload()
  await logIn(page, '13800000002')
  await expect(page).toHaveURL(/pages\/index\/index$/)
})

test('what somebody was about to write when their login ended is still there after the next one', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn()
  await page.goto('/#/pages/message/messageRoom?userId=1002')
  const text = field(page, '请输入内容')
  await text.fill('在吗？')
  // The refusal must be waiting before the chat is cut, because the cut makes the app ask for a
  // new signature, and that call then ends the login.
  await backstage('next', { url: 'push-service/im/getTencentImUserSig', code: 1005, message: '登录已过期，请重新登录' })
  await backstage('chatCut')
  await logIn(page, '13800000001')
  await expect(text).toHaveValue('在吗？')
})

/*
 * Lets two or three phones talk to each other and compares the lines that each of them shows. The
 * connection is broken on purpose: by routes that act as a tunnel, by backstage cuts and failures,
 * and by reloads. After each of these the rooms must agree again, without a message lost, doubled
 * or out of order. Unread counts and half-written lines are checked in the same way, by leaving a
 * room and coming back.
 */
import type { Browser, Page, WebSocketRoute } from '@playwright/test'
import { expect, field, fill, seen, tap, test, type Phone } from '../phone'

const room = (peerId: number) => `/#/pages/message/messageRoom?userId=${peerId}&conversationID=C2C${peerId}`

/** What stands in the room, from above. */
const said = (page: Page) =>
  page
    .locator('.chat-list .rounded.px-3')
    .allInnerTexts()
    .then((texts) => texts.reverse())

async function write(page: Page, text: string) {
  await page.locator('input').filter({ visible: true }).fill(text)
  await seen(page, '发送').click()
}

async function secondPhone(browser: Browser, signIn: Phone['signIn'], baseURL?: string) {
  // Each call makes a context with its own storage but signs in the same user, so calling it twice
  // gives one person two phones.
  const phone = await browser.newContext({ baseURL, viewport: { width: 390, height: 932 }, hasTouch: true })
  await signIn('13800000002', phone)
  return phone.newPage()
}

test('two people talk; a failed message and a lost connection cost them nothing', async ({
  page: one,
  browser,
  baseURL,
  signIn,
  backstage,
}) => {
  await signIn()
  const other = await secondPhone(browser, signIn, baseURL)
  /** In a tunnel no connection comes about, and the one that stands carries nothing. */
  let isInTunnel = false
  // Only sockets opened after this call are routed, so it has to come before the page is loaded.
  await other.routeWebSocket(/phone\/chat/, (phone: WebSocketRoute) => {
    if (isInTunnel) return void phone.close()
    const server = phone.connectToServer()
    // A message in the tunnel is dropped without an error and the socket stays open, so neither
    // side notices the loss.
    phone.onMessage((message) => isInTunnel || server.send(message))
    server.onMessage((message) => isInTunnel || phone.send(message))
  })

  await other.goto('/')
  await other.locator('.uni-tabbar__item').nth(2).click()
  await expect(seen(other, '还没有聊天')).toBeVisible()
  const goods = { goodsId: 1, goodsCover: '', goodsPrice: 368, goodsSaleNum: 3, goodsTitle: '春茶', goodsUserId: 1002 }
  await one.goto(`${room(1002)}&goodsInfo=${encodeURIComponent(JSON.stringify(goods))}`)
  await one.locator('input').fill('在吗？')
  await seen(one, '发给客服').click()
  await expect(seen(one, '已售3件')).toBeVisible()
  await seen(one, '发送').click()
  // Both messages, and the visit that came with them.
  await expect(other.locator('.uni-tabbar__badge')).toHaveText('3')
  await seen(other, '在吗？').click()
  await expect.poll(() => said(other)).toEqual(['在吗？'])

  // Set before the message is written, so that this one fails and gets the mark that sends it
  // again.
  await backstage('chatFailure')
  await write(other, '在的')
  const again = other.locator('.i-ri-error-warning-fill')
  await expect(again).toBeVisible()
  // The failed message must still be there, with its mark, after the room was left and opened
  // again.
  await other.goBack()
  await seen(other, '在吗？').click()
  await again.click()
  await expect.poll(() => said(one)).toEqual(['在吗？', '在的'])
  await expect(again).toBeHidden()

  isInTunnel = true
  // Seventeen is more than the fifteen lines that a freshly loaded room shows, so catching up has
  // to reach further back than that.
  const missed = Array.from({ length: 17 }, (_, place) => `第${place + 1}箱已发货`)
  for (const text of missed) await write(one, text)
  await expect.poll(() => said(one)).toHaveLength(19)
  // The cut comes while the tunnel still holds, and only then does it open. The new connection
  // carries none of the 17 by itself: the room has to fetch them.
  await backstage('chatCut')
  isInTunnel = false
  const all = ['在吗？', '在的', ...missed]
  await expect.poll(() => said(other)).toEqual(all)
  await write(other, '都收到了')
  await expect.poll(() => said(one)).toEqual([...all, '都收到了'])

  await other.reload()
  // Of the 20 messages the last 15 are shown, from 第4箱已发货 on. Scrolling up then brings the five
  // older ones.
  await expect.poll(() => said(other)).toEqual([...all, '都收到了'].slice(-15))
  await other.locator('.chat-list').hover()
  await other.mouse.wheel(0, -2000)
  await expect.poll(() => said(other)).toEqual([...all, '都收到了'])

  // Whoever reads older lines keeps their place, but for their own words.
  const place = () => seen(other, '在吗？').evaluate((line) => line.getBoundingClientRect().top)
  await seen(other, '在吗？').scrollIntoViewIfNeeded()
  const before = await place()
  await write(one, '那就好')
  await expect.poll(() => said(other)).toContain('那就好')
  // A precision of -1 allows a difference of less than 5 pixels, enough for rounding but far less
  // than the height of a line.
  expect(await place()).toBeCloseTo(before, -1)
  // As where a picture comes late.
  await seen(other, '那就好').evaluate((line) => (line.style.paddingTop = '9rem'))
  expect(await place()).toBeCloseTo(before, -1)
  // One's own message is the exception: the list leaves the old place and shows it.
  await write(other, '辛苦了')
  await expect(seen(other, '辛苦了')).toBeInViewport()
  await other.context().close()
})

test('what was written without a connection goes out after a fresh start; only what was in front is read, on all phones', async ({
  page: one,
  browser,
  baseURL,
  signIn,
}) => {
  await signIn()
  const other = await secondPhone(browser, signIn, baseURL)
  const second = await secondPhone(browser, signIn, baseURL)
  let isInTunnel = true
  await one.routeWebSocket(
    /phone\/chat/,
    (phone: WebSocketRoute) => void (isInTunnel ? phone.close() : phone.connectToServer()),
  )
  // The socket is not the only way out, so the chat's HTTP calls have to fail as well.
  await one.route('**/im/**', (route) => (isInTunnel ? route.abort() : route.continue()))
  await one.goto(room(1002))
  for (const text of ['合同改好了', '今天必须签']) await write(one, text)
  await expect.poll(() => said(one)).toEqual(['合同改好了', '今天必须签'])

  await other.goto(room(1001))
  await expect(seen(other, '林晓岚')).toBeVisible()
  // The room with 1001 stays open beneath this page. Messages that arrive now must not count as
  // read, because it is not in front.
  await other.goto('/#/pages/message/messageRecord')
  await second.goto('/#/pages/message/messageList')
  // Without a # in the address the app loads anew, so both unsent messages have to come out of
  // storage. The tunnel opens only afterwards.
  await one.goto('/')
  isInTunnel = false
  const unread = second.locator('.badge').filter({ visible: true }).first()
  await expect(unread).toHaveText('2')

  await other.goBack()
  await expect.poll(() => said(other)).toEqual(['合同改好了', '今天必须签'])
  // Reading on one phone has to clear the count on the other phone of the same user.
  await expect(unread).toBeHidden()
  await write(other, '马上签')
  await expect(seen(second, '马上签')).toBeVisible()
  await second.context().close()
  await other.context().close()
})

test('a quick reply is sent in the lines in which it was written', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/message/messageQuick')
  await tap(page, '新增快捷消息')
  await fill(page, '请输入快捷消息', '龙井路1号\n早上九点起')
  await tap(page, '确定')
  await expect(seen(page, '编辑')).toBeVisible()
  // Leaves the quick replies by a fresh load, so the one used in the room is the saved one.
  await page.goto('/')
  await seen(page, '编辑名片').waitFor()
  await page.goto(room(1002))
  await page.locator('.qviconzengjia').filter({ visible: true }).click()
  await tap(page, '快捷回复')
  await page.locator('.sar-popup').filter({ visible: true }).getByText('发送').click()
  await expect.poll(() => said(page)).toEqual(['龙井路1号\n早上九点起'])
})

test.describe('a half-written line', () => {
  test.use({ world: 'communities' })

  const circle = (id: number) => `/#/pages/association/associationDetail?circleId=${id}`
  // Each row has a second chat of the same kind, to show that a draft belongs to its own chat and
  // not to the input field.
  for (const [kind, chat, another] of [
    ['a private chat', room(1002), room(1003)],
    ['a community', circle(3001), circle(3003)],
  ])
    test(`in ${kind} waits there through a reload, until it is sent`, async ({ page, signIn }) => {
      const text = field(page, '请输入内容')
      await signIn()
      await page.goto(chat)
      await text.fill('明天见')
      // The line was not sent, so after this it can only come from storage.
      await page.reload()
      await expect(text).toHaveValue('明天见')
      await page.goto(another)
      await expect(text).toHaveValue('')
      await page.goBack()
      await tap(page, '发送')
      await expect(text).toHaveValue('')
      await page.reload()
      // The sent message is awaited first: the room is filled by then, and an old draft would have
      // had its chance to return.
      await expect(seen(page, '明天见')).toBeVisible()
      await expect(text).toHaveValue('')
    })
})

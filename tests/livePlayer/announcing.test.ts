/*
 * Follows an announced live over two phones: the owner creates it on one, and on the other
 * somebody opens the link, logs in on the way, books it, and is notified when it is called off.
 * The second phone is a browser context of its own, whose `virtualPhone` grants the login, puts
 * the app in the background and records the notifications.
 */
import { agree } from '../login/forms'
import { expect, fill, seen, tap, test } from '../phone'

// The owner travels: times are China's everywhere.
test.use({ world: 'live', timezoneId: 'America/New_York' })

test('an owner announces a live, somebody books it by a link and hears that it was called off', async ({
  page,
  browser,
  baseURL,
  signIn,
}) => {
  // Ten in the morning in New York, the phone's own zone. Only the date stands still; timers go on
  // running.
  await page.clock.setFixedTime('2026-06-01T22:00:00+08:00')
  await signIn()
  await page.goto('/#/pages/association/associationDetail?circleId=3001')
  await tap(page, '直播')
  await tap(page, '开启直播')
  await tap(page, '直播预告')
  await fill(page, '这场直播聊什么？写下主题，让成员提前预约', '明早试茶')
  await tap(page, '创建预告')
  await tap(page, '明早试茶')
  await expect(seen(page, '撤销预约')).toBeVisible()
  // The route and its query stand behind the #, where `searchParams` of the URL wouldn't find
  // them.
  const { id } = Object.fromEntries(new URLSearchParams(page.url().split('?')[1]))

  const otherPhone = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, hasTouch: true })
  const other = await otherPhone.newPage()
  await other.goto(`/#/pages/livePlayer/liveOrder?id=${id}&circleId=3001&shareUserId=1001`)
  await tap(other, '开始预约')
  await other.evaluate(() => window.virtualPhone.set({ weChatGrant: 'granted', weChatPhone: '13800000003' }))
  await tap(other, '确定')
  await agree(other)
  await tap(other, '点击授权登陆')
  await tap(other, '手机号授权')
  // The first tap led to the login, so the booking has to be asked for again.
  await tap(other, '开始预约')
  await expect(seen(other, '已预约')).toBeVisible()
  // The app must be covered before the live is called off, so that the news comes as a
  // notification.
  await other.evaluate(() => window.virtualPhone.cover(true))

  await tap(page, '撤销预约')
  await tap(page, '确定')
  await expect(seen(page, '开启直播')).toBeVisible()
  const notices = () =>
    other.evaluate(() =>
      window.virtualPhone.deeds.flatMap(({ what, details }) => (what === 'notification' ? details : [])),
    )
  await expect.poll(notices).toMatchObject([{ title: '你预约的直播已取消', jumpType: 16 }])
  await other.evaluate(
    (payload) => {
      window.virtualPhone.cover(false)
      window.virtualPhone.emit('tap', payload as never)
    },
    (await notices())[0],
  )
  await expect(seen(other, '预告失效')).toBeVisible()
})

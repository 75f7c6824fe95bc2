/*
 * Tests the home tab against a backend whose records, answers and delays each test sets through
 * `backstage`. The card is drawn from the user's record in storage and then from the latest one,
 * so it matters whether a record is changed before or after `signIn`: a later change is known to
 * the backend alone. What the app sends is read from its requests, and what it asks of the phone
 * from `window.virtualPhone`.
 */
import type { Page } from '@playwright/test'
import type {} from '../../src/platform/virtualPhone'
import { expect, stored, test } from '../phone'

test.use({ world: 'home' })

const home = '/#/pages/index/index'
/**
 * Has to be called before the page makes its requests. The returned list goes on growing, so it
 * can be compared at any later point; a request without a body counts as an empty text.
 */
const callsTo = (page: Page, url: string) => {
  const calls: string[] = []
  page.on('request', (request) => request.url().endsWith(url) && calls.push(request.postData() ?? ''))
  return calls
}
/**
 * Looks only within the tabs of the content, as the same word may stand elsewhere on the page.
 */
const title = (page: Page, text: string) => page.locator('#content-tabs').getByText(text, { exact: true }).first()

test('the stored card shows at once, and the latest one when the backend has answered', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn()
  // Changed after the login, so storage still holds the old job. With the answer delayed by 2500
  // ms, a card that shows within 2000 ms can only come from storage; the old job has to be seen
  // before the new one replaces it.
  await backstage('user', { phone: '13800000001', change: '{"job":"董事长"}' })
  await backstage('next', { url: 'user-service/user/getUserInfo', code: 0, delay: 2500 })
  await page.goto(home)
  await expect(page.getByText('岚山茶业').first()).toBeVisible({ timeout: 2000 })
  await expect(page.getByText('创始人')).toBeVisible()
  await expect(page.getByText('董事长')).toBeVisible()
  await expect(page.locator('.uni-tabbar__badge')).toHaveText('6')
  await expect(page.getByText('林晓岚！刚刚有2个人与您交换名片')).toBeVisible()
})

test('without a connection the card stands, and its lists can be tried again', async ({ page, signIn }) => {
  await signIn()
  // Cuts off all services but not the files of the app, so only what is stored can be shown.
  await page.route('**/*-service/**', (route) => route.abort())
  await page.goto(home)
  await expect(page.getByText('岚山茶业').first()).toBeVisible()
  const retry = page.getByText('重新加载')
  await expect(retry).toBeVisible()
  await page.unroute('**/*-service/**')
  await retry.click()
  await expect(page.getByText('2个商品')).toBeVisible()
  await expect(page.getByText('高山百花蜜')).toBeVisible()
})

test('whoever has no card yet makes one first', async ({ page, signIn, backstage }) => {
  await signIn()
  await backstage('user', { phone: '13800000001', change: '{"registerState":0}' })
  // Listens from the start, to prove that no list is loaded for a user who is about to be led
  // away.
  const journals = callsTo(page, 'getJournalList')
  await page.goto(home)
  await expect(page).toHaveURL(/login\/cardEdit/)
  expect(journals).toEqual([])
})

test('a login that the backend wants renewed leaves nothing behind', async ({ page, signIn, backstage }) => {
  await signIn()
  await backstage('next', { url: 'user-service/user/getUserInfo', code: 1018, message: '请重新登录' })
  await page.goto(home)
  await expect(page.getByText('请重新登录')).toBeVisible()
  await expect(page.getByText('林晓岚')).toHaveCount(0)
  expect(await stored(page, 'userInfo')).toBeNull()
  await page.waitForTimeout(2000)
  // After two seconds the message must still be readable on the home tab; the next check then
  // waits until the login opens.
  await expect(page).toHaveURL(/index\/index/)
  await expect(page).toHaveURL(/login\/login/)
})

test('a card with gaps asks to be filled in', async ({ page, signIn, backstage }) => {
  await signIn()
  await page.goto(home)
  const hint = page.getByText('点击完善名片')
  await expect(page.getByText('2个商品')).toBeVisible()
  await expect(hint).toBeHidden()
  // One gap at a time: a company that holds the text for "not filled in", then a proper company
  // with the job of a visitor. Either is enough for the hint.
  for (const change of ['{"company":"未填写"}', '{"company":"岚山茶业","job":"游客"}']) {
    await backstage('user', { phone: '13800000001', change })
    await page.reload()
    await expect(hint).toBeVisible()
  }
})

const never = { vipLevel: 0, isVipExpire: -1, shopId: 0 }
const lapsed = { vipLevel: 0, isVipExpire: 1, vipExpireLevel: 1 }
/**
 * A clerk has neither a membership nor a shop of their own, but belongs to shop 2002.
 */
const clerk = { ...never, staffLevel: 1, subjectionShopId: 2002 }

// Each row names the button, what differs from the usual user, the question that comes up first
// and the page that opens in the end. No text means that no question may stand in the way. Without
// a shop, managing one first asks for its data, whereas a clerk is led to the shop they work for.
for (const [entry, user, question, opened] of [
  ['会员设置', {}, '', 'pages/vipSet/vipSet?isVipExpire=0'],
  ['会员设置', never, '尚未开通会员，请先开通会员', 'pages/myPoint/becomeMember'],
  ['会员设置', lapsed, '你会员已过期，请先续费', 'pages/vipSet/vipSet?isVipExpire=1'],
  ['管理店铺', {}, '', 'pages/shop/index'],
  ['管理店铺', { shopId: 0 }, '请先完善店铺信息', 'pages/vipSet/shopData'],
  ['管理店铺', clerk, '', 'pages/shop/otherIndex?shopId=2002'],
  ['编辑个人视频', { videoVos: [] }, '', 'pages/card/cardVideoList?type=0&videoUrl=%22%22'],
] as const) {
  test(`${entry} of ${JSON.stringify(user)} leads to ${opened}`, async ({ page, signIn, backstage }) => {
    // Set before the login, so the stored record and the latest one agree and the tap may come at
    // any time.
    await backstage('user', { phone: '13800000001', change: JSON.stringify(user) })
    await signIn()
    await page.goto(home)
    await page.getByText(entry).click()
    if (question) {
      await expect(page.getByText(question)).toBeVisible()
      await page.getByText('确定', { exact: true }).click()
    }
    // Compares the whole address after the "#", so a surplus value would fail it too.
    await expect(page).toHaveURL((url) => url.hash === `#/${opened}`)
  })
}

test('a clerk sells the goods of the shop they work for', async ({ page, signIn, backstage }) => {
  await backstage('user', { phone: '13800000003', change: JSON.stringify(clerk) })
  await signIn('13800000003')
  await page.goto(home)
  await expect(page.getByText('1个商品')).toBeVisible()
  await page.getByText('禾木马克杯').click()
  await expect(page).toHaveURL(/otherGoodsDetail\?goodsId=200201$/)
})

test('a scanned code opens its page over the home tab', async ({ page, signIn }) => {
  await signIn()
  await page.goto(`${home}?q=${encodeURIComponent('https://api.orlimo.example/index/8_12_99_12')}`)
  await expect(page).toHaveURL(/associationInviteJoin\?circleId=99&shareUserId=12$/)
  await page.goBack()
  await expect(page.getByText('岚山茶业').first()).toBeVisible()
})

test('the card travels with its picture and the name of whoever sends it', async ({ page, signIn }) => {
  await signIn()
  await page.goto(home)
  // The picture is drawn out of sight, some time after the card.
  await expect(async () => {
    await page.getByText('分享我的名片').click()
    // The short limit ends a failed attempt early, so that the whole block can be tried again.
    await page.getByText('微信好友').click({ timeout: 3000 })
    // Every attempt may add a deed, so only the last one counts. It passes once it carries a
    // picture made on the phone.
    expect(await page.evaluate(() => window.virtualPhone.deeds.at(-1)?.details)).toMatchObject({
      title: '您好，这是我的名片，请惠存！',
      imageUrl: expect.stringMatching(/^(blob|data):/),
      miniProgram: { path: '/pages/index/otherIndex?recommendUserId=1001&userId=1001' },
    })
  }).toPass()
})

test('a message comes in under the title bar', async ({ page, signIn }) => {
  await signIn()
  await page.goto(home)
  await expect(page.getByText('2个商品')).toBeVisible()
  await page.evaluate(() => window.virtualPhone.emit('push', { jumpType: 7, userName: '周明远', title: '有空吗？' }))
  const sender = page.getByText('周明远')
  // The place is measured again and again, as the message may still be moving when it first shows.
  await expect.poll(async () => (await sender.boundingBox())!.y).toBeGreaterThan(44)
})

test('an offered update can wait, a forced one can’t', async ({ page, signIn, backstage }) => {
  await signIn()
  const offer = { message: '新增活动直播', appUrl: 'https://orlimo.example/new.apk' }
  const deeds = () => page.evaluate(() => window.virtualPhone.deeds.map(({ what }) => what))
  for (const updateType of [0, 1]) {
    await backstage('offerUpdate', { ...offer, updateType })
    // Going to the same address again would not restart the app, and the offer would not be seen.
    await page.goto('about:blank')
    await page.goto(home)
    await expect(page.getByText('更新提示')).toBeVisible()
    await page.locator('uni-modal').getByText('取消').click()
    await expect(page.getByText('更新提示')).toBeHidden()
    // Cancelling closes the question both times, but it may quit the app only when the update is
    // forced.
    expect((await deeds()).includes('quit')).toBe(updateType === 1)
  }
})

test('an album gets a password of six characters or more, which lets others in at once', async ({
  page,
  signIn,
  backstage,
  browser,
  baseURL,
}) => {
  const sent = callsTo(page, 'editPrivacyStatus')
  await signIn()
  await page.goto(home)
  await page.getByText('我的相册', { exact: true }).click()
  const visibility = page.getByText('可见范围').first()
  const choose = async (choice: string) => {
    await visibility.click()
    await page.getByText(choice).click()
  }
  const setPassword = async (password: string) => {
    await choose('验证密码可见')
    // The field is found by its hint or by its type. Both may match, and `fill` accepts only one
    // element, hence `first`.
    await page.getByPlaceholder('请输入密码').or(page.locator('input[type=password]')).first().fill(password)
    await page.getByText('确定', { exact: true }).click()
  }
  await setPassword('12345')
  await expect(page.getByText('密码至少6位')).toBeVisible()
  // Five characters are refused on the phone itself: nothing may have been sent. Six go through.
  expect(sent).toEqual([])
  await setPassword('123456')
  await expect(page.getByText('设置成功')).toBeVisible()
  await expect(visibility).toContainText('加密')

  // The visitor needs storage of their own, or their login would replace that of the owner.
  const phone = await browser.newContext({ baseURL })
  await signIn('13800000002', phone)
  const visitor = await phone.newPage()
  await visitor.goto('/#/pages/index/otherAlbum?seeUserId=1001')
  const asked = visitor.locator('input[type=password]').filter({ visible: true })
  // The wrong password comes first. The field must be empty when the question returns, and the
  // right one must then open the album without being asked for again.
  for (const password of ['654321', '123456']) {
    await visitor.getByText('可见范围：加密').click()
    await expect(asked).toHaveValue('')
    await asked.fill(password)
    await visitor.getByText('确定', { exact: true }).click()
  }
  await expect(visitor).toHaveURL(/albumIndex/)
  await expect(visitor.getByText('分享', { exact: true })).toBeVisible()
  await expect(visitor.getByText('输入密码')).toBeHidden()
  await phone.close()

  // The backend refuses the next change. Its message has to be shown, and the range must still
  // read as it was, not as it was chosen.
  await backstage('next', { url: 'album-service/album/editPrivacyStatus', code: 1, message: '相册已锁定' })
  await choose('仅自己可见')
  await expect(page.getByText('相册已锁定')).toBeVisible()
  await expect(visibility).toContainText('加密')
})

test('the user’s own choice of tab returns with each show', async ({ page, signIn, backstage }) => {
  // Makes the activities the first tab of this user; the end of the test counts on it.
  await backstage('user', { phone: '13800000001', change: '{"isDefaultActivity":1}' })
  await signIn()
  const filters = callsTo(page, 'getActivityList')
  await page.goto(home)
  await page.getByText('我参与的').click()
  await expect(page.getByText('茶产业交流大会')).toBeVisible()
  await expect(page.getByText('春茶品鉴会')).toBeHidden()
  // Changing the filter has to start again at page one.
  expect(JSON.parse(filters.at(-1)!)).toMatchObject({ type: 2, toPage: 1 })

  await title(page, '日志').click()
  await expect(page.getByText('今天的第一锅茶出来了')).toBeVisible()
  // Leaving for another tab and coming back must bring up the activities again, not the journal
  // that was open last.
  await page.getByText('社群', { exact: true }).click()
  await page.getByText('首页', { exact: true }).click()
  await expect(page.getByText('创建会议活动')).toBeVisible()
})

test('a list that was opened before the latest record came stays open', async ({ page, signIn }) => {
  await signIn()
  let answer = () => {}
  // Holds back the latest record until the test calls `answer`.
  const isOpen = new Promise<void>((resolve) => (answer = resolve))
  await page.route('**/getUserInfo', (route) => isOpen.then(() => route.continue()))
  await page.goto(home)
  await title(page, '日志').click()
  // The list is still loading when the record comes, the moment at which it could be replaced by
  // the default one.
  await expect(page.locator('#content-tabs .sar-loading').last()).toBeVisible()
  answer()
  await expect(page.getByText('今天的第一锅茶出来了')).toBeVisible()
  await expect(page.getByText('2个商品')).toBeHidden()
})

test('another user of the same phone starts with lists of their own', async ({ page, signIn, backstage }) => {
  // The journal is the first tab of the second user as well, so the list that the first user
  // leaves open is the very one that must be emptied.
  await backstage('user', { phone: '13800000003', change: '{"isDefaultDisplayLog":1}' })
  await signIn()
  await page.goto(home)
  await title(page, '日志').click()
  await expect(page.getByText('今天的第一锅茶出来了')).toBeVisible()
  await page.getByText('社群', { exact: true }).click()
  const next = (await backstage('login', { phone: '13800000003' })) as { token: string }
  // Swaps the user in storage without a reload, so whatever the app keeps in memory is still that
  // of the first one. The record is wrapped with its type, as the framework stores objects, while
  // the token is plain text.
  await page.evaluate((user) => {
    localStorage.setItem('userInfo', JSON.stringify({ type: 'object', data: user }))
    localStorage.setItem('token', user.token)
  }, next)
  // Leaves a gap of 1500 ms in which old entries would be seen if they were kept until the new
  // list arrives.
  await backstage('next', { url: 'user-service/journal/getJournalList', code: 0, delay: 1500 })
  await page.getByText('首页', { exact: true }).click()
  await expect(page.getByText('陈小满')).toBeVisible()
  // Counts once, at this very moment. An assertion that retries would pass as soon as the late
  // answer had cleared the old entries.
  expect(await page.getByText('今天的第一锅茶出来了').count()).toBe(0)
  await expect(page.getByText('还没有日志')).toBeVisible()
})

/*
 * Tests of the page from which a community is managed: its settings, applications, complaints and
 * the way out. Several communities are open at once here, in pages lying over each other, in a
 * second tab or on a second phone, and each page must go on reading and changing its own.
 * `openHub` brings a page to the hub, `row` finds a setting there, and `openNotice` opens
 * something over whatever is in front.
 */
import type { Page, Route } from '@playwright/test'
import { expect, field, fill, seen, sentTo, stored, tap, test } from '../phone'
import { home, openHub } from './hub'

test.use({ world: 'communities' })

/**
 * Pages further down the stack stay in the document with the same rows, so only a visible one
 * counts.
 */
const row = (page: Page, text: string) =>
  page.locator('.sar-list-item').filter({ has: page.getByText(text, { exact: true }), visible: true })
/** From the home tab on, a tapped notification opens a community, or with 5 who waits at its door. */
const openNotice = (page: Page, jumpType: 5 | 6, circleId: number) =>
  page.evaluate((push) => window.virtualPhone.emit('tap', push), { jumpType, circleId })

test('a price set in one community stays out of the other, whose hub lies below', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/')
  await seen(page, '名片夹').waitFor()
  await openHub(page, 3001)
  await openNotice(page, 6, 3002)
  await tap(page, '更多')
  await tap(page, '入群方式')
  await tap(page, '付费入社群(仅限会员)')
  const amounts = page.locator('input').filter({ visible: true })
  await amounts.first().fill('10')
  // With a price of 10 the reward may be 3 at most: 3.01 is refused, while exactly 30% is accepted
  // below.
  await amounts.last().fill('3.01')
  await tap(page, '确定')
  await expect(seen(page, '邀请进群奖励不能高于入群支付金额的30%')).toBeVisible()
  await amounts.last().fill('3')
  await tap(page, '确定')
  await expect(seen(page, '设置成功')).toBeVisible()
  await expect(row(page, '入群方式')).toContainText('付费入群')

  // The notice put the home of 3002 and then its hub on top, so it takes two steps back to reach
  // the hub of 3001.
  await page.goBack()
  await expect(page).toHaveURL(/associationDetail/)
  await page.goBack()
  await expect(row(page, '社群名称')).toContainText('茶山行')
  await expect(row(page, '入群方式')).toContainText('允许任何人加入圈子')
  // The stored record is shared by the pages, so it has to turn back to 3001 along with the hub.
  expect(await stored(page, 'circleDetail')).toMatchObject({ id: 3001, joinType: 1 })
})

test('a page stays with its community, whatever opens over it or in a second tab', async ({
  page,
  signIn,
  context,
}) => {
  await signIn()
  await page.goto('/')
  await seen(page, '名片夹').waitFor()
  await page.goto(`/#${home(3001)}`)
  await tap(page, /^圈子/)
  await tap(page, '发布')
  await field(page, '请输入标题').waitFor()
  await openNotice(page, 6, 3002)
  await seen(page, '更多').waitFor()
  // Loading again drops what the pages held in memory. The form behind is then built anew and has
  // to know its community without help from the one opened last.
  await page.reload()
  await seen(page, '更多').waitFor()
  await page.goBack()
  await fill(page, '请输入标题', '找茶席')
  await page.locator('textarea').filter({ visible: true }).fill('周六要用')
  const demand = sentTo(page, 'addCircleDemand')
  await tap(page, '发布需求')
  expect(await demand).toMatchObject({ circleId: '3001' })

  await openHub(page, 3001)
  // Both tabs belong to one context and share their storage, so the second leaves 3002 there while
  // the first still shows 3001.
  await openHub(await context.newPage(), 3002)
  await tap(page, '社群名称')
  await expect(page.locator('input').filter({ visible: true })).toHaveValue('茶山行')
  const change = sentTo(page, 'editCircle')
  await tap(page, '确定')
  expect(await change).toMatchObject({ circleId: '3001' })
})

test('a switch goes back when it is refused, and no record asked for before turns it back', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn()
  await openHub(page, 3001)
  const muted = row(page, '消息禁言').locator('.sar-switch')
  const isOn = /sar-switch_checked/
  // The change is refused, so the switch must end up off again, as it was before the tap.
  await backstage('next', { url: 'circle-service/circle/editCircle', code: 1, message: '暂时无法处理' })
  await row(page, '消息禁言').click()
  await expect(seen(page, '暂时无法处理')).toBeVisible()
  await expect(muted).not.toHaveClass(isOn)

  await tap(page, '社群名称')
  // Fetches the record at once but hands it over 1.5 s later, so it still tells the state before
  // the switch is tapped.
  const late = async (route: Route) => {
    const response = await route.fetch()
    await page.waitForTimeout(1500)
    await route.fulfill({ response })
  }
  // Holds up only the next request, the one made on coming back to the hub.
  await page.route('**/getCircleDetails', late, { times: 1 })
  await page.goBack()
  await row(page, '消息禁言').click()
  // Longer than the 1.5 s of delay, so the outdated record has arrived by the time the switch is
  // checked.
  await page.waitForTimeout(2500)
  await expect(muted).toHaveClass(isOn)
})

test('a manager can talk again once the owner allows it, and finds a closed chat gone', async ({
  page: owner,
  browser,
  baseURL,
  signIn,
}) => {
  await signIn()
  await openHub(owner, 3001)
  const flip = async (name: string, isOn: boolean) => {
    await row(owner, name).click()
    // The class is there once when the switch is on and not at all when it is off, so the flag
    // serves as the count.
    await expect(row(owner, name).locator('.sar-switch_checked')).toHaveCount(Number(isOn))
    await owner.waitForLoadState('networkidle')
  }
  await flip('消息禁言', true)
  // The manager needs a login of their own beside the owner's, and a touch screen for the taps.
  const phone = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, hasTouch: true })
  await signIn('13800000002', phone)
  const manager = await phone.newPage()
  await manager.goto(`/#${home(3001)}`)
  await manager.locator('input').fill('周六见')
  await tap(manager, '发送')
  await expect(seen(manager, '该群已禁言,无法发言')).toBeVisible()
  await flip('消息禁言', false)
  // The manager's page may learn of the change a little later, so sending is tried until the
  // message stands in the list. The text isn't filled in again, as a refused message stays in the
  // box.
  await expect(async () => {
    await tap(manager, '发送')
    await expect(manager.locator('.chat-list').getByText('周六见')).toBeVisible({ timeout: 1000 })
  }).toPass()

  await flip('关闭消息区', true)
  // The manager's home was open when the chat was closed; going to the hub and back must be enough
  // to make the list disappear there.
  await tap(manager, '更多')
  await expect(seen(manager, '社群介绍')).toBeVisible()
  await manager.goBack()
  await expect(seen(manager, '发布')).toBeVisible()
  await expect(manager.locator('.chat-list')).toBeHidden()
  await phone.close()
})

test('a new name shows at once, wherever the community is named next', async ({ page, signIn }) => {
  await signIn('13800000002')
  await openHub(page, 3001)
  // The way of joining is not offered to a manager, who may still change the name.
  await expect(row(page, '入群方式')).toHaveCount(0)
  await tap(page, '社群名称')
  const name = page.locator('input').filter({ visible: true })
  // The trailing percent sign shows whether the name is decoded once too often on its way to the
  // next page, since it can't be decoded by itself.
  await name.fill('茶山行 100%')
  await tap(page, '确定')
  await expect(seen(page, '修改成功')).toBeVisible()
  await expect(row(page, '社群名称')).toContainText('茶山行 100%')
  await tap(page, '社群名称')
  await expect(name).toHaveValue('茶山行 100%')
})

test('a join form that hasn’t been loaded can’t be saved over', async ({ page, signIn, backstage }) => {
  await signIn()
  await openHub(page, 3001)
  // Without its attributes the form would look empty, and saving it would wipe out the real one.
  // So there must be no 保存 until loading has worked.
  await backstage('next', { url: 'circle-service/circle/getJoinAttributeList', code: 1, message: '暂时无法处理' })
  await tap(page, '入群信息完整度设置')
  await row(page, '进群信息管理').click()
  await expect(seen(page, '暂时无法处理')).toBeVisible()
  await expect(seen(page, '保存')).toHaveCount(0)
  await tap(page, '重新加载')
  await tap(page, '姓名')
  // Adds a custom field without a name, which saving has to refuse until it is filled in.
  await tap(page, '新增参数')
  await tap(page, '保存')
  await expect(seen(page, '请填写自定义信息')).toBeVisible()
  await page.getByRole('textbox').filter({ visible: true }).last().fill('常去哪座山')
  await tap(page, '保存')
  await expect(seen(page, '保存成功')).toBeVisible()
  // Opening the form again shows that the field has reached the backend and not just this page.
  await tap(page, '入群信息完整度设置')
  await expect(page.getByRole('textbox').filter({ visible: true }).last()).toHaveValue('常去哪座山')
})

test('a notice leads to its own community’s applications; a manager reads the answers and agrees', async ({
  page,
  signIn,
}) => {
  await signIn('13800000002')
  await page.goto('/')
  await seen(page, '名片夹').waitFor()
  // Another community is in front when the notice comes, so its id must not end up in the list of
  // applications.
  await page.goto(`/#${home(3002)}`)
  await expect(seen(page, '更多')).toBeVisible()
  await openNotice(page, 5, 3001)
  await expect(page.getByText('想学炒茶')).toBeVisible()
  await tap(page, '查看进群信息')
  await expect(seen(page, '龙井')).toBeVisible()
  await page.goBack()
  await tap(page, '全选')
  await tap(page, '全部同意')
  await expect(page.getByText('是否全部同意')).toBeVisible()
  await tap(page, '确定')
  await expect(page.getByText('想学炒茶')).toHaveCount(0)
  await tap(page, '已处理')
  await expect(seen(page, '已同意')).toBeVisible()
  // The chat tells that the applicant has come in, so agreeing did more than move the entry to
  // 已处理.
  await openNotice(page, 6, 3001)
  await expect(page.getByText('陈小满进入了社群')).toBeVisible()
})

test('two quick taps complain once, with up to six pictures, and the hub is in front again', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn('13800000002')
  await openHub(page, 3002)
  await tap(page, '投诉')
  await tap(page, '虚假宣传')
  await expect(seen(page, '举报原因：虚假宣传')).toBeVisible()
  await tap(page, '提交')
  await expect(seen(page, '请输入举报有具体内容！')).toBeVisible()
  await page.locator('textarea').fill('说好免费')
  // Counts what is left: four characters of 300 are used, which leaves 296.
  await expect(seen(page, '296/300')).toBeVisible()
  // Waited for from before the tap, because the chooser opens during it.
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '添加图片')
  const face = (number: number) => `backend/bucket/demo/people/${number}.png`
  await (await chooser).setFiles([1, 2, 3, 4, 5, 6].map(face))
  // Six pictures are the limit, so the button for more has to go.
  await expect(seen(page, '添加图片')).toHaveCount(0)
  await seen(page, '提交').dblclick()
  await expect(seen(page, '举报已经提交！')).toBeVisible()
  await expect(row(page, '投诉')).toBeVisible()
  // An array only matches one of the same length, so a second complaint from the double tap would
  // fail here.
  expect(await backstage('complaints')).toMatchObject([{ reason: '虚假宣传', images: { length: 6 } }])
})

test('whoever leaves is back where the community was opened, and its list has it no more', async ({
  page,
  signIn,
  backstage,
}) => {
  // Only the date stands still for the page; its timers go on running.
  await page.clock.setFixedTime('2026-06-01T11:00:00+08:00')
  await signIn('13800000002')
  await page.goto('/#/pages/index/associationList')
  await tap(page, '读书会')
  await tap(page, '更多')
  // The button promises a refund for longer than there is one.
  const lapsed = '已超过24小时，退出后不再退款，请确认后重试'
  await backstage('next', { url: 'circle-service/circle/signOutCircle', code: '2', message: lapsed })
  await tap(page, '退款并退群')
  await expect(page.getByText('是否退出该社群')).toBeVisible()
  await tap(page, '确定')
  await expect(seen(page, lapsed)).toBeVisible()
  // After the refusal the button no longer speaks of a refund, and leaving works without one.
  await tap(page, '删除并退出')
  await tap(page, '确定')
  await expect(page).toHaveURL(/associationList/)
  await expect(seen(page, '茶山行')).toBeVisible()
  await expect(seen(page, '读书会')).toHaveCount(0)
})

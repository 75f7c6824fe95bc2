/*
 * Goes through the ways that lead into the app: shared links, scanned codes, tapped notices and
 * the entries of two tabs. The first three are tables of a way, the page it has to open and a text
 * that only shows if the right record has loaded; for the tabs the address is enough. Links and
 * codes get a cold start each, while the notices all go to one running app.
 */
import type { Page } from '@playwright/test'
import { JumpType, type PushPayload } from '../../src/api/records/push'
import type {} from '../../src/platform/virtualPhone'
import { expect, tap, test } from '../phone'

/** All ways to the app's pages, in a world that has a record for each of them. */
test.use({ world: 'demo' })
// One test may open more than thirty pages in a row.
test.setTimeout(120_000)
test.beforeEach(({ signIn }) => signIn())

/**
 * Compares the address only up to its question mark, so the text has to prove that the values came
 * along. Pages beneath may stay in the document, hence the search among visible elements. The path
 * is the message of a failed check, which tells the rows of a table apart.
 */
async function arrives(page: Page, path: string, text: string) {
  await expect(page).toHaveURL((url) => url.hash.split('?')[0] === `#/pages/${path}`)
  await expect(page.getByText(text).filter({ visible: true }).first(), path).toBeVisible()
}

/** The app starts with this address. */
async function start(page: Page, address = 'index/index') {
  // An address that differs only after the # would keep the running app. The blank page between
  // makes the browser load it anew.
  await page.goto('about:blank')
  await page.goto(`/#/pages/${address}`)
}

test('each shared link opens its page from a cold start', async ({ page }) => {
  // Each row begins with the number of the page type, followed by the values that belong to it.
  // The first one becomes pageType=0&userId=1002&recommendUserId=1002 on the home page, which has
  // to lead on to index/otherIndex.
  for (const [values, path, text] of [
    ['0&userId=1002', 'index/otherIndex', '远方影像工作室'],
    ['1&goodsId=200101', 'shop/goodsDetail', '明前龙井'],
    ['2&goodsId=200101&tabindex=1', 'member/goodsDetail', '明前龙井'],
    ['3', 'member/index', '开通会员'],
    ['4', 'index/associationList', '明前茶预订会'],
    ['5&shopId=2002', 'shop/otherIndex', '店主推荐'],
    ['6&id=1031', 'personal/personalSchoolDetail', '名片上的签名写什么'],
    ['7&journalId=1002', 'journal/journalDetail', '今天的第一锅茶'],
    ['8&circleId=3001', 'association/associationInviteJoin', '岚山茶友会'],
    ['9&demandId=1004&ghId=1001', 'association/associationNeedsDetail', '只收一壶好茶'],
    ['10&shopId=2002', 'staff/applyDetail', '禾木咖啡'],
    ['11&assembleMetaId=1001', 'assemble/goodsDetail', '明前龙井'],
    ['12&orderNum=1', 'assemble/shareAssemble', '订单不存在'],
    ['13', 'personal/personalConnections', '已交换'],
    ['14', 'wallet/wallet', '代理收入'],
    ['15', 'index/associationList', '明前茶预订会'],
    ['16&orderId=1031', 'order/sellOrderDetail', '周明远'],
    ['17&orderId=1034', 'order/orderDetail', '深烘意式拼配'],
    ['18', 'vipSet/vipSet', '钻石会员'],
    ['19&a=1&demandId=1004&ghId=1001', 'association/associationNeedsDetail', '只收一壶好茶'],
    ['20', 'customerService/serviceList', '账号与登录'],
    ['21&a=1&demandId=1004&ghId=1001', 'association/associationNeedsDetailPc', '郑凯文'],
    ['22&demandId=1004&ghId=1001', 'association/associationNeedsDetailPc', '郑凯文'],
    ['23', 'myPoint/becomeMember', '黄金会员'],
    ['24&liveId=1100', 'livePlayer/wxLivePlayer', '陈嘉禾'],
    ['25&id=1001&circleId=3001', 'livePlayer/liveOrder', '新茶试茶会'],
    ['26&id=1001&circleId=3001', 'livePlayer/liveOrder', '新茶试茶会'],
    ['27&liveId=1100', 'livePlayer/wxLivePlayer', '陈嘉禾'],
    ['28&liveNoticeId=1001&circleId=3001', 'livePlayer/liveOrder', '新茶试茶会'],
    ['29&id=1005', 'album/albumIndex', '上海城市夜跑'],
    ['30&orderNum=1', 'wallet/appPay', '支付'],
    ['31&id=1001', 'dispatchOrder/dispatchDetail', '周末越野赛终点跟拍'],
    ['32', 'dispatchOrder/dispatch', '春茶开园节'],
    ['33', 'vipSet/vipSet', '钻石会员'],
  ]) {
    await start(page, `index/index?pageType=${values}&recommendUserId=1002`)
    await arrives(page, path, text)
  }
})

test('each code that leads straight to a page brings its values along', async ({ page }) => {
  for (const [path, code, text] of [
    ['index/otherIndex', 'otherIndex/1002_1003', '远方影像工作室'],
    ['shop/otherGoodsDetail', 'otherGoodsDetail/200201_1003', '咖啡'],
    ['assemble/otherGoodsDetail', 'assembleGoodsDetail/1009_1003', '深烘意式拼配'],
    ['association/associationInviteJoin', 'joinCircle/3001_1003', '岚山茶友会'],
    ['associationManger/associationMangerScanCode', 'saoCircle/3001_1002', '周明远'],
    ['staff/applyDetail', 'applyDetail/1003_2002', '禾木咖啡'],
    ['album/photographerRecommend', 'photographerRecommend/1002', '周明远'],
  ]) {
    // The code is an address itself, so it is encoded to travel as the single value q. The page
    // has to take its numbers out of the last part: otherIndex/1002_1003 carries two of them,
    // joined by an underscore.
    await start(page, `${path}?q=${encodeURIComponent(`https://api.orlimo.example/${code}`)}`)
    await arrives(page, path, text)
  }
})

test('each tapped notice opens what it is about, one after the other', async ({ page }) => {
  const ids = { demandId: 1004, courseId: 1003, circleId: 3001, liveId: 1100, liveNoticeId: 1001, activityId: 1001 }
  // The Record type demands an entry for each JumpType, so a new type without a way here doesn't
  // pass the type check.
  const ways: Record<JumpType, [path: string, text: string]> = {
    [JumpType.systemMessages]: ['message/messageList', '系统消息'],
    [JumpType.heldBack]: ['message/abnormalList', '审核中'],
    [JumpType.demand]: ['association/associationNeedsDetail', '只收一壶好茶'],
    [JumpType.course]: ['association/associationVideoDetail', '认识一片叶子'],
    [JumpType.circleDemands]: ['association/associationDetail', '郑凯文'],
    [JumpType.applications]: ['associationManger/associationMangerVerify', '待处理'],
    [JumpType.circle]: ['association/associationDetail', '岚山茶友会'],
    [JumpType.chat]: ['message/messageList', '陈嘉禾'],
    [JumpType.exchanges]: ['resources/resources', '欧阳雪'],
    [JumpType.demandOnComputer]: ['association/associationNeedsDetailPc', '郑凯文'],
    [JumpType.connections]: ['personal/personalConnections', '已交换'],
    [JumpType.soldOrder]: ['order/sellOrderDetail', '周明远'],
    [JumpType.boughtOrder]: ['order/orderDetail', '深烘意式拼配'],
    [JumpType.membership]: ['vipSet/vipSet', '钻石会员'],
    [JumpType.wallet]: ['wallet/wallet', '代理收入'],
    [JumpType.live]: ['livePlayer/wxLivePlayer', '陈嘉禾'],
    [JumpType.liveNotice]: ['livePlayer/liveOrder', '新茶试茶会'],
    [JumpType.activity]: ['activity/activityDetail', '周六茶咖实验室'],
    [JumpType.dispatch]: ['dispatchOrder/dispatchDetail', '周末越野赛终点跟拍'],
    [JumpType.dispatchTask]: ['dispatchOrder/taskDetail', '周末越野赛终点跟拍'],
  }
  await start(page)
  // The keys of an object come back as strings, and whole numbers among them in ascending order,
  // whatever the order above. Number makes them comparable with JumpType again.
  for (const [type, [path, text]] of Object.entries(ways)) {
    const jumpType = Number(type)
    // The page for sold orders needs order 1031, the one for bought orders 1034. The other types
    // get 1034 along without needing it.
    const orderId = jumpType === JumpType.soldOrder ? 1031 : 1034
    // Each notice carries all the ids at once, so only jumpType tells the app which page and which
    // of them are meant.
    const push: PushPayload = { ...ids, orderId, dispatchId: 1001, jumpType }
    // The function runs in the browser and can't see the variables of the test, so the push is
    // handed over as an argument.
    await page.evaluate((push) => window.virtualPhone.emit('tap', push), push)
    await arrives(page, path, text)
  }
})

// Makes one test for each tab. Its entries are tapped one after the other, with a return to the
// tab in between.
for (const [tab, ways] of Object.entries({
  'index/index': [
    ['名片夹', 'resources/resources'],
    ['找摄影师', 'resources/recommendList'],
    ['发起团购', 'index/groupPurchasing'],
    ['会员设置', 'vipSet/vipSet'],
    ['约单', 'dispatchOrder/dispatch'],
    ['我的人脉', 'personal/personalConnections'],
    ['管理店铺', 'shop/index'],
    ['编辑名片', 'card/cardEdit'],
  ],
  'index/personal': [
    ['人脉VIP', 'personal/personalInviteVip'],
    ['可提金额', 'wallet/wallet'],
    ['积分充值', 'myPoint/Recharge'],
    ['我的订单', 'order/order'],
    ['销售订单', 'order/sellOrder'],
    ['退款/售后', 'order/refundList'],
    ['待成团', 'order/order'],
    ['商家管理', 'staff/index'],
    ['会员设置', 'vipSet/vipSet'],
    ['我的收藏', 'personal/personalCollect'],
    ['我的活动', 'activity/activityList'],
    ['推荐社群', 'myPoint/promotionGroup'],
    ['代发广告', 'advert/advertList'],
    ['Dravik商学院', 'personal/personalSchool'],
    ['代理后台', 'myPoint/Agent'],
    ['我购买的视频', 'personal/personalVideo'],
    ['设置', 'personal/personalSet'],
    ['我的客服', 'customerService/serviceList'],
  ],
}))
  test(`each entry of ${tab} opens its page`, async ({ page }) => {
    const leadsTo = (path: string, name: string) =>
      expect(page, name).toHaveURL((url) => url.hash.split('?')[0] === `#/pages/${path}`)
    await start(page, tab)
    // The pattern allows no Chinese character before the name and only blanks after it. So 设置
    // doesn't hit 会员设置, which stands in the same tab.
    for (const [name, path] of ways) {
      // Icons and counters belong to the same element.
      await tap(page, new RegExp(`^[^一-龥]*${name}\\s*$`))
      await leadsTo(path, name)
      await page.locator('.uni-page-head-btn').filter({ visible: true }).last().click()
      // The next entry can only be tapped once the tab is showing again.
      await leadsTo(tab, name)
    }
  })

/*
 * Tests the wallet from registering a bank card to withdrawing money. The first test fills in the
 * whole form twice, as the backstage rejects it once and then approves it. The others break off
 * the answer to a withdrawal and check, by the request's key or by the backstage's list, whether
 * the next attempt is the same withdrawal or a new one.
 */
import type { Page, Route } from '@playwright/test'
import { expect, fill, seen, sentTo, tap, test } from '../phone'

test.use({ world: 'home' })

async function addPhoto(page: Page) {
  // Waiting begins before the tap, since a chooser that opens while nobody listens would be
  // missed.
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '上传照片')
  await (await chooser).setFiles('backend/bucket/demo/people/2.png')
}

test('an owner registers, is rejected, and passes at the second attempt', async ({ page, signIn, backstage }) => {
  const phone = '13800000002'
  await signIn(phone)
  await page.goto('/#/pages/wallet/wallet')
  async function register() {
    await tap(page, '立即提现')
    await tap(page, '提现到个人帐户')
    await tap(page, '确定')
    await fill(page, '请输入真实姓名', '周明远')
    await tap(page, '请选择')
    await tap(page, '招商银行')
    await tap(page, '确定')
    await fill(page, '请输入银行卡号', '6214830000001234')
    await fill(page, '请输入银行手机预留号码', phone)
    await fill(page, '请输入身份证号码', '330106199001011234')
    await tap(page, '长期')
    await tap(page, '点击此处选择日期')
    await tap(page, /^(确定|确认)$/)
    // Every upload takes one prompt away: three are left after the first photo, none after the
    // fourth. Checking the count makes each upload finish before the next begins.
    for (let count = 4; count > 0; count--) {
      await addPhoto(page)
      await expect(page.getByText('上传照片')).toHaveCount(count - 1)
    }
    await tap(page, '绑定银行卡')
    await tap(page, '发送验证码')
    await expect(page.getByText(/s后可重发/)).toBeVisible()
    const [{ text }] = (await backstage('texts')) as { text: string }[]
    await fill(page, '请输入验证码', /\d{4,}/.exec(text)![0])
    await tap(page, '确认')
    await expect(page.getByText('提交成功，等待审核')).toBeVisible()
    await expect(page).toHaveURL(/wallet\/wallet/)
  }
  await register()
  await tap(page, '立即提现')
  await tap(page, '提现到个人帐户')
  await expect(page.getByText('等待审核')).toBeVisible()
  await backstage('merchant', { phone, answer: '照片不清楚' })
  await page.goto('/#/pages/message/messageList?swiperCurrent=1')
  await tap(page, /照片不清楚/)
  await expect(page).toHaveURL(/wallet\/wallet/)
  await page.reload()
  await register()
  await backstage('merchant', { phone, answer: '同意' })
  await page.reload()
  await tap(page, '银行卡管理')
  await expect(page.getByText('••••••••••••1234')).toBeVisible()
})

test('a withdrawal whose answer was lost is the same one after a reload', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.goto('/#/pages/wallet/withDraw?account=3&money=9.00')
  async function withdraw(amount: string) {
    await seen(page, '可提现金额：0.00元').waitFor()
    await fill(page, '请输入提现金额', amount)
    // Both start together, so that the request can't leave before it is listened for.
    const [{ key }] = await Promise.all([sentTo(page, 'applyWithdrawal'), tap(page, '提现')])
    return key as string
  }
  // Aborted before it reaches the backend, and only once: the attempt after the reload goes
  // through.
  await page.route('**/applyWithdrawal', (route) => route.abort(), { times: 1 })
  const key = await withdraw('5')
  await seen(page, '网络超时').waitFor()
  await page.reload()
  expect(await withdraw('5')).toBe(key)
  await seen(page, '请先完成商户认证').waitFor()
  // An answer has come by now, though a refusal, so the same amount gets a new key.
  expect(await withdraw('5')).not.toBe(key)
})

test.describe('in the demo world', () => {
  test.use({ world: 'demo' })

  test('after a lost answer the same amount can be withdrawn again by whoever has read that the first has arrived', async ({
    page,
    signIn,
    backstage,
  }) => {
    await signIn()
    const open = () => page.goto('/#/pages/wallet/withDraw?account=3')
    async function withdraw() {
      await fill(page, '请输入提现金额', '5')
      await tap(page, '提现')
    }
    // Unlike a plain abort, this lets the backend carry out the withdrawal first; only the page
    // takes it for failed.
    const answerIsLost = async (route: Route) => (await route.fetch(), route.abort())
    await page.route('**/applyWithdrawal', answerIsLost, { times: 1 })
    await open()
    await withdraw()
    await seen(page, '网络超时').waitFor()
    await page.reload()
    await seen(page, '上次的提现已提交').waitFor()
    await withdraw()
    await seen(page, '提现成功').waitFor()
    expect(await backstage('withdrawals')).toMatchObject([{ amount: 5 }, { amount: 5 }])
  })
})

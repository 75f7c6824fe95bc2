import { expect, field, fill, seen, tap, test } from '../phone'

test.describe('goods', () => {
  test.use({ world: 'shop' })

  test('what is written for one product waits for that one, also when the phone ends the app', async ({
    page,
    context,
    signIn,
  }) => {
    await signIn()
    async function edit(phone: typeof page, goodsId: number) {
      await phone.goto(`/#/pages/shop/goodsDetail?goodsId=${goodsId}`)
      await tap(phone, '编辑商品')
      return field(phone, '请输入商品名称（必填）')
    }
    await (await edit(page, 200101)).fill('雨前龙井')
    const next = await context.newPage()
    await page.close()
    await expect(await edit(next, 200102)).toHaveValue('高山百花蜜')
    await expect(await edit(next, 200101)).toHaveValue('雨前龙井')
  })
})

test.describe('activities', () => {
  test.use({ world: 'demo' })

  test('contact persons who are chosen after a reload come into the new activity, which has kept its texts', async ({
    page,
    signIn,
  }) => {
    await signIn()
    await page.goto('/#/pages/activity/createActivity')
    await fill(page, '请输入活动主题', '秋日茶会')
    await tap(page, '联系人')
    await tap(page, '常用联系人')
    const person = page.locator('.sar-checkbox, [role=checkbox]').filter({ visible: true }).first()
    await person.waitFor()
    await page.reload()
    await person.click()
    await tap(page, '保存')
    await expect(field(page, '请输入活动主题')).toHaveValue('秋日茶会')
    await expect(seen(page, /^林晓岚;./)).toBeVisible()
  })

  test('questions that were being written for one activity stay out of another', async ({ page, context, signIn }) => {
    await signIn()
    async function ask(phone: typeof page, activityId: number) {
      await phone.goto(`/#/pages/activity/createActivity?activityId=${activityId}`)
      await tap(phone, '报名信息')
      await seen(phone, /^2、/).waitFor()
    }
    await ask(page, 1001)
    await tap(page, '单位地址')
    const next = await context.newPage()
    await page.close()
    await ask(next, 1003)
    await expect(seen(next, /^3、/)).toHaveCount(0)
  })
})

test.describe('posts', () => {
  test.use({ world: 'journal' })

  test('goods that went out with a post are not in the next one', async ({ page, signIn }) => {
    await signIn()
    await page.goto('/#/pages/index/index')
    await page.evaluate(() => void (location.hash = '#/pages/journal/journalEdit'))
    await page.locator('textarea').fill('新茶到了')
    await tap(page, '关联商品')
    await tap(page, '21号茶')
    await tap(page, '确认')
    await expect(seen(page, '21号茶')).toBeVisible()
    await tap(page, '发布日志')
    await expect(page).toHaveURL(/index\/index/)
    await page.goForward()
    await expect(page.locator('textarea')).toHaveValue('')
    await expect(seen(page, '21号茶')).toHaveCount(0)
  })

  test('one that was sent while another page covers it never comes back', async ({ page, signIn }) => {
    await signIn()
    await page.goto('/#/pages/index/index')
    await page.evaluate(() => void (location.hash = '#/pages/journal/journalEdit'))
    await page.locator('textarea').fill('新茶到了')
    let answer = () => {}
    await page.route('**/addJournal', async (route) => {
      const response = await route.fetch()
      await new Promise<void>((done) => (answer = done))
      await route.fulfill({ response })
    })
    const sent = page.waitForRequest('**/addJournal')
    await tap(page, '发布日志')
    await sent
    await page.evaluate(() => void (location.hash = '#/pages/member/agreement'))
    await expect(page.locator('textarea')).toBeHidden()
    const answered = page.waitForResponse('**/addJournal')
    await expect.poll(() => (answer(), page.evaluate(() => Object.keys(localStorage).join()))).not.toContain('draft-')
    await answered
    await page.reload()
    await page.goBack()
    await expect(page.locator('textarea')).toHaveValue('')
  })
})

/*
 * Types into edit pages, then reloads them, goes back and forward or covers them, to see how long
 * input lives. It has to outlive a reload while its page is still open, and be gone once the user
 * has left the page or sent the post. Each group has its own world of records, and each test signs
 * in before it opens a page.
 */
import { expect, field, fill, seen, tap, test } from '../phone'

test.describe('goods', () => {
  test.use({ world: 'shop' })

  test('both steps of an edited product outlive a reload, and nothing of them the way back', async ({
    page,
    signIn,
  }) => {
    const title = field(page, '请输入商品名称（必填）')
    // Locators are looked up anew at each use, so these two find whichever visible field there is
    // at that moment, also after the reload.
    const details = page.locator('textarea').filter({ visible: true })
    await signIn()
    await page.goto('/#/pages/shop/goodsDetail?goodsId=200101')
    await tap(page, '编辑商品')
    await title.fill('雨前龙井')
    await tap(page, '下一步')
    await details.fill('明前采摘')
    await page.reload()
    await expect(details).toHaveValue('明前采摘')
    await page.goBack()
    await expect(title).toHaveValue('雨前龙井')
    await tap(page, '下一步')
    await expect(details).toHaveValue('明前采摘\n')

    // Two steps back lead past the first step to the product itself. That gives the edit up, so
    // opening it again has to show other texts than the typed ones.
    await page.goBack()
    await page.goBack()
    await tap(page, '编辑商品')
    await expect(title).not.toHaveValue('雨前龙井')
    await tap(page, '下一步')
    await expect(details).not.toHaveValue(/明前采摘/)

    // The browser still has the edit pages ahead of it after these two steps back. A step forward
    // must nevertheless end on the product's page.
    await page.goBack()
    await page.goBack()
    await page.goForward()
    await expect(page).toHaveURL(/goodsDetail\?/)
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
    // The dot demands something after the first name and its semicolon.
    await expect(seen(page, /^林晓岚;./)).toBeVisible()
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
    // Becomes the function that lets the held answer go, as soon as the route below has stored it
    // here.
    let answer = () => {}
    await page.route('**/addJournal', async (route) => {
      // The backend gets the post at once. Only its answer to the page is held back, so that
      // another page can cover the editor meanwhile.
      const response = await route.fetch()
      await new Promise<void>((done) => (answer = done))
      await route.fulfill({ response })
    })
    const sent = page.waitForRequest('**/addJournal')
    await tap(page, '发布日志')
    await sent
    await page.evaluate(() => void (location.hash = '#/pages/member/agreement'))
    await expect(page.locator('textarea')).toBeHidden()
    // Listens before the answer is let go, or it could slip by unnoticed.
    const answered = page.waitForResponse('**/addJournal')
    await expect.poll(() => answer()).toBe(undefined)
    await (await answered).finished()
    await page.reload()
    await page.goBack()
    await expect(page.locator('textarea')).toHaveValue('')
  })
})

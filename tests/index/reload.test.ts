/*
 * Reloads or leaves half-filled forms and checks what becomes of their texts. A description
 * written on a page of its own has to reach the form beneath although a reload came between, but
 * leaving the form ends the draft. A tapped message must ask before it closes an editor.
 */
import { expect, field, seen, tap, test } from '../phone'

test.use({ world: 'dispatchOffers' })

test('after a reload, what is chosen reaches the page that asked for it, which has kept its texts', async ({
  page,
  signIn,
}) => {
  const description = page.getByPlaceholder(/至少填写10个字/).filter({ visible: true })
  const title = field(page, '请输入').first()
  await signIn()
  await page.goto('/#/pages/dispatchOrder/dispatch')
  await tap(page, '派单')
  // The hall has a field of its own.
  await expect(page).toHaveURL(/needBaseInfo$/)
  await title.fill('拍一场茶会')
  await tap(page, '需求描述')
  await description.fill('两台相机，一个下午，现场出图。')
  await page.reload()
  await expect(description).toHaveValue(/两台相机/)

  await tap(page, '保存')
  await expect(title).toHaveValue('拍一场茶会')
  await expect(field(page, '请输入').nth(1)).toHaveValue(/两台相机/)
  await page.reload()
  await expect(title).toHaveValue('拍一场茶会')
  // Leaves by the button in the page's head, not by the browser's history. The form opened next
  // has to be empty.
  await page.locator('.uni-page-head-btn').filter({ visible: true }).click()
  await expect(page).toHaveURL(/dispatchOrder\/dispatch$/)

  await tap(page, '派单')
  await expect(title).toHaveValue('')
})

test('a tap on a message asks before it closes a page with an unsaved text', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/journal/journalEdit')
  await page.locator('textarea').fill('今天的茶会')
  // Sends the click straight to the element, without the checks and the mouse movement of a real
  // one.
  await page.locator('.shadow-lg').first().dispatchEvent('click')
  await seen(page, '返回将不保存任何信息').waitFor()
  await seen(page, '取消').last().click()
  await expect(page.locator('textarea')).toHaveValue('今天的茶会')
})

/*
 * Fills in first cards by hand and compares what is stored with what the rows showed. Two of the
 * tests enter by a login, and the third makes its card from a phone number that WeChat hands over.
 * Drafts matter as much as the saved card: they may come back to their own author, but must be
 * gone once a card is saved and must not reach another account.
 */
import type {} from '../../src/platform/virtualPhone'
import { expect, fill, stored, test } from '../phone'
import { agree } from './forms'

test('the first card is sent as its rows show it, and leaves nothing for the next account', async ({
  page,
  signIn,
}) => {
  await signIn('13800000003')
  // The target has a query of its own, so it is encoded whole to stay one value of redirectTo.
  await page.goto(`/#/pages/login/cardEdit?redirectTo=${encodeURIComponent('/pages/shop/otherIndex?shopId=7')}`)
  const save = page.getByText('快速创建我的名片')
  await save.click()
  await expect(page.getByText('请填写签名')).toBeVisible()

  // Leaves the sheet open, so that each caller decides how to close it: by the button or by a
  // click beside it.
  async function type(row: string, text: string) {
    await page.getByText(row).click()
    await page.locator('textarea').fill(text)
  }
  const confirm = page.getByText('确定').filter({ visible: true })
  await type('签名：', '新朋友，你好 & 100%')
  await page.getByText('13/100').click() // Once the sheet stands.
  // This sheet is never confirmed, yet the stored card below has the signature: closing it this
  // way keeps the text.
  await page.mouse.click(200, 20) // Beside it.
  await type('公司/学校：', '小满花房')
  await confirm.click()
  // Eleven characters for a row that takes ten: the counter stops at 10/10, and the stored name
  // has lost the last one, 零.
  await type('姓名：', '一二三四五六七八九十零')
  await expect(page.getByText('10/10')).toBeVisible()
  await confirm.click()

  await page.getByText('名片背景：').click()
  await page.locator('.grid > uni-view').nth(6).click()
  await confirm.click()

  await save.click()
  await expect(page).toHaveURL(/pages\/shop\/otherIndex\?shopId=7$/)
  expect(await stored(page, 'userInfo')).toMatchObject({
    name: '一二三四五六七八九十',
    personalSignature: '新朋友，你好 & 100%',
    company: '小满花房',
    cardBackgroundId: 24,
  })
  expect(await page.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('register')))).toEqual([])
})

test('what one user leaves unsaved is not on the first card of the next', async ({ page }) => {
  const logIn = async (phone: string) => {
    await page.goto(`/#/pages/login/login?redirectTo=${encodeURIComponent('/pages/login/cardEdit')}`)
    await agree(page)
    await fill(page, '请输入手机号', phone)
    await fill(page, '请输入6-12位数字或字母的密码', 'orlimo123')
    await page.getByText('登录', { exact: true }).click()
  }
  const draft = page.getByText('小满花房')
  await logIn('13800000003')
  await page.getByText('公司/学校：').click()
  await page.locator('textarea').fill('小满花房')
  await page.getByText('确定').filter({ visible: true }).click()
  // Leaves without saving, so the company name exists only as a draft.
  await page.getByText('返回登录页').click()
  await logIn('13800000003')
  await expect(draft).not.toHaveCount(0)
  await page.getByText('返回登录页').click()
  await logIn('13800000002')
  // The row has to be there first: on a page that is not drawn yet, the draft would be missing
  // anyway.
  await expect(page.getByText('公司/学校：')).toBeVisible()
  await expect(draft).toHaveCount(0)
})

test('a card made from the WeChat phone number registers its owner at once', async ({ page, backstage }) => {
  await backstage('world', { name: 'people' })
  await page.goto('/#/pages/login/created')
  const save = page.getByText('保存')
  await save.click()
  await expect(page.getByText('请先获取手机号')).toBeVisible()

  // The function runs in the browser and cannot see the test's variables, so the answer is passed
  // in as an argument. It must be set before the button asks for the number.
  const askPhone = (weChatGrant: 'refused' | 'granted') =>
    page.evaluate((grant) => window.virtualPhone.set({ weChatGrant: grant, weChatPhone: '13900000001' }), weChatGrant)
  await askPhone('refused')
  await page.getByText('一键获取').click()
  await expect(page.getByText('您点击了拒绝授权')).toBeVisible()
  await askPhone('granted')
  await page.getByText('一键获取').click()
  await expect(page.getByText('13900000001')).toBeVisible()
  await save.click()
  await expect(page.getByText('请先输入名称')).toBeVisible()

  await page.getByRole('textbox').first().fill('小满 & 朋友')
  // The account is made by then: the next try saves its card.
  await backstage('next', { url: 'user-service/user/editUserInfo', code: '1', message: '请稍后再试' })
  await save.click()
  await expect(page.getByText('请稍后再试')).toBeVisible()
  await save.click()
  await expect(page).toHaveURL(/pages\/index\/index/)
  expect(await stored(page, 'userInfo')).toMatchObject({
    phone: '13900000001',
    name: '小满 & 朋友',
    job: '游客',
    registerState: 1,
    cardBackgroundId: 21,
    face: expect.stringMatching(/default_face\/\d+\.png$/),
  })
})

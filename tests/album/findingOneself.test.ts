/*
 * Follows a guest through a shared album: she looks for herself by a portrait, saves a photo, then
 * registers because the list of thanks asks for it, and gives money. In the end a second phone
 * checks that her registration made a connection. The way back matters at each stage, as viewer,
 * search and album lie on top of each other.
 */
import { drag } from '../finger'
import { register } from '../login/forms'
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'album' })

test('a guest finds herself in an album, saves the photo, and registers to say thanks', async ({
  page,
  backstage,
  signIn,
  browser,
  baseURL,
}) => {
  await backstage('portrait', { userId: 1002 })
  await page.goto('#/pages/album/launchPage?id=1001&belongId=1001&recommendId=1003')
  await tap(page, '进入相册')
  // The menu has to be unfolded again for each visit. Covered pages may stay in the document,
  // hence the filter for what is visible.
  const unfold = () => page.locator('.qviconjia').filter({ visible: true }).click()
  await unfold()
  await tap(page, '找自己')
  await tap(page, '开始找自己')
  // Without a picture the search doesn't start, but asks for one.
  await expect(seen(page, '请先选择图片')).toBeVisible()
  await tap(page, '上传照片')
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '相册上传')
  await (await chooser).setFiles('backend/bucket/demo/people/19.png')
  await expect(seen(page, '上传中')).toBeHidden()
  await tap(page, '开始找自己')
  await expect(seen(page, '已找到 3 张照片')).toBeVisible()

  await page.locator('.grid img').filter({ visible: true }).first().click()
  await expect(seen(page, '1/3')).toBeVisible()
  // Start and end are the same point, so this is a long press of 500 ms, which opens the menu for
  // saving.
  await drag(page, { x: 200, y: 350 }, { x: 200, y: 350 }, 500)
  await tap(page, '保存到手机')
  await expect(seen(page, '保存成功')).toBeVisible()
  await page.goBack()
  await expect(seen(page, '1/3')).toBeHidden()
  // The first way back closes only the viewer; the results are still there, and the second one
  // leaves them.
  await expect(page).toHaveURL(/findAlbum/)
  await page.goBack()
  await page.locator('.i-ri-close-line').filter({ visible: true }).click()

  await unfold()
  await tap(page, '赞赏榜')
  await register(page, backstage, '13900000001')
  // Registering interrupted the way to the list, so the guest opens it once more.
  await unfold()
  await tap(page, '赞赏榜')
  await tap(page, '我要赞赏')
  await tap(page, '20元')
  await tap(page, '确定赞赏')
  await tap(page, '微信赞赏金额(¥20.00元)')
  await page.locator('.uni-modal').getByText('确定', { exact: true }).click()
  await expect(seen(page, '我一共赞赏了20元')).toBeVisible()

  const phone = await browser.newContext({ baseURL })
  await signIn('13800000003', phone)
  const friend = await phone.newPage()
  await friend.goto('#/pages/personal/personalConnections')
  await expect(seen(friend, '通过相册')).toBeVisible()
  await phone.close()
})

/*
 * Searches for a friend twice in one page session, first by a number without an account, then by
 * one that has one. The share leaves the app, so it is checked through the virtual phone's deeds;
 * the empty type import brings in the declaration of `window.virtualPhone`.
 */
import type {} from '../../src/platform/virtualPhone'
import { expect, fill, seen, tap, test } from '../phone'

test('a friend without an account is invited with one’s card, and is found once there is one', async ({
  page,
  signIn,
}) => {
  await signIn('13800000001')
  await page.goto('#/pages/activity/contacts')
  await tap(page, '搜索用户')
  await fill(page, '请输入手机号', '13899999999')
  await tap(page, '搜索')
  await expect(page.getByText('该用户还未注册')).toBeVisible()
  await tap(page, '微信好友')
  // Polled, since the deed may be recorded after the tap returns; until there is one, `?.` gives
  // undefined.
  await expect
    .poll(() => page.evaluate(() => window.virtualPhone.deeds.at(-1)?.details))
    .toMatchObject({
      title: '您好，这是我的名片，请惠存！',
      miniProgram: { path: '/pages/index/otherIndex?recommendUserId=1001&userId=1001' },
    })

  // The search stayed open under the sheet.
  await tap(page, '取消')
  await fill(page, '请输入手机号', '13800000002')
  await tap(page, '搜索')
  await tap(page, '选择')
  await expect(seen(page, '移除')).toBeVisible()
  await tap(page, '移除')
  await tap(page, '确定')
  await expect(seen(page, '暂时无数据')).toBeVisible()
})

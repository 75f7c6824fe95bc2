/*
 * Links goods through a list that opens with the current choice, and checks the link after a
 * choice, a failed load and a second tap.
 */
import { expect, seen, tap, test, tryout } from '../phone'

test.use({ world: 'sale' })

test('linked goods stay linked when the list that was to replace them does not come', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.goto(tryout('goods'))
  const linked = page.locator('.linked')
  await tap(page, '关联一个商品')
  await tap(page, '禾木马克杯')
  await tap(page, '确定')
  await expect(linked).toHaveText('禾木马克杯')

  // Aborts one request, so the next opening loads normally.
  await page.route('**/getMyShopAllGoods', (route) => route.abort(), { times: 1 })
  await tap(page, '关联一个商品')
  await seen(page, '重新加载').waitFor()
  await tap(page, '确定')
  await expect(linked).toHaveText('禾木马克杯')

  await tap(page, '关联一个商品')
  // The goods are still chosen, so this tap takes them out again.
  await tap(page, '禾木马克杯')
  await tap(page, '确定')
  await expect(linked).toHaveText('没有关联商品')
})

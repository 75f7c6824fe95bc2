/*
 * Taps the cards of the cards tryout as a signed-in user of the world named 'home'. The first test
 * follows taps to other pages and compares the full hash; the later ones stay on the tryout and
 * watch a picker, a video and a post change in place. Signing in comes before the page is opened,
 * so it starts with a session.
 */
import { expect, test, tryout } from '../phone'

test.use({ world: 'home' })

test.beforeEach(async ({ page, signIn }) => {
  await signIn()
  await page.goto(tryout('cards'))
})

test('goods open by whose they are and who shows them, posts and their goods as well', async ({ page }) => {
  for (const [text, opened] of [
    ['硬面笔记本', 'shop/goodsDetail?goodsId=3'],
    ['店主的商品', 'shop/otherGoodsDetail?goodsId=2'],
    ['店员推荐的商品', 'shop/otherGoodsDetail?goodsId=3&recommendUserId=1002&shareUserId=1002'],
    ['清晨五点的茶山', 'journal/journalDetail?journalId=1&seeUserId=1001'],
    ['春茶礼盒', 'shop/goodsDetail?goodsId=1'],
    ['山花蜂蜜', 'shop/otherGoodsDetail?goodsId=2'],
    // Last, since it opens a dialog.
    ['过期会员的商品', 'vipSet/vipSet?isVipExpire=1'],
  ]) {
    // Texts of four characters have to match whole: '春茶礼盒' is also the end of '岚山春茶礼盒', which
    // stands on this page too. Longer texts may be part of a longer line.
    await page
      .getByText(text, { exact: text.length === 4 })
      .first()
      .click()
    // Comparing the whole hash makes an extra, missing or reordered parameter fail.
    await expect(page).toHaveURL((url) => url.hash === `#/pages/${opened}`)
    await page.goto(tryout('cards'))
  }
})

test('a picker of posts offers sharing and nothing else', async ({ page }) => {
  const post = page.locator('.card').last()
  await post.getByText('清晨五点的茶山').click()
  await post.getByText('岚山春茶礼盒').click()
  await expect(post.getByText('删除')).toHaveCount(0)
  await post.locator('.qviconfenxiang').click()
  await expect(page.getByText('分享 1 1001')).toBeVisible()
  // Still on the tryout, so neither the tap on the title nor the one on the goods led away.
  await expect(page).toHaveURL(/try=cards/)
})

test('a video plays in the place of its cover, which comes back at the end', async ({ page }) => {
  const cover = page.locator('.aspect-video uni-image').first()
  await cover.click({ position: { x: 20, y: 20 } })
  const player = page.locator('video')
  // A time above zero proves that the video runs and is not merely shown.
  await expect.poll(() => player.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0)
  // The player goes when the video has ended, so this waits longer than the usual five seconds.
  await expect(player).toHaveCount(0, { timeout: 8000 })
  await expect(cover).toBeVisible()
})

test('a like and a deletion show on their row', async ({ page }) => {
  // Answers the call in the browser, so neither the like nor the deletion reaches the backend and
  // its data stays as it was.
  const agree = (call: string) =>
    page.route(`**/${call}`, (route) => route.fulfill({ json: { code: 0, message: '', data: null } }))
  await agree('editPraiseUserJournal')
  await agree('delJournal')
  const post = page.locator('.card', { hasText: '老朋友都有折扣' })
  await post.locator('.qvicondianzanxiankuang').click()
  // A class selector matches whole names, so the icon tapped above, `qvicondianzanxiankuang`, does
  // not pass for this one.
  await expect(post.locator('.text-accent', { has: page.locator('.qvicondianzan') })).toHaveText('1')
  await post.getByText('删除').click()
  await page.getByText('确定', { exact: true }).click()
  await expect(post).toHaveCount(0)
})

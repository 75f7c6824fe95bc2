/*
 * Follows a pack of photos from the owner's order to the client's download. The owner's page gives
 * out a link and a code through the clipboard, and a second browser page without the owner's
 * session uses them.
 */
import { statSync } from 'node:fs'
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'album' })

test('an owner has photos packed, and a client fetches them with link and code', async ({
  page,
  context,
  signIn,
  backstage,
  browser,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await signIn()
  await page.goto('#/pages/album/download?id=1001&title=春日茶会')
  await expect(seen(page, '暂无下载链接')).toBeVisible()
  await tap(page, '+生成下载链接')
  await tap(page, '下一步')
  await expect(seen(page, '请先选择要下载的内容！')).toBeVisible()
  await tap(page, '原图（已显示）')
  await tap(page, '下一步')
  await expect(seen(page, '进行中')).toBeVisible()
  await tap(page, '复制下载链接')
  await expect(seen(page, '链接正在生成中！')).toBeVisible()

  // Moves the backend's time on so that the pack is finished; the reload then fetches its new
  // state.
  await backstage('clock', { time: '2026-06-01 10:01' })
  await page.reload()
  await expect(seen(page, '已完成')).toBeVisible()
  await tap(page, '复制下载链接')
  await expect(seen(page, '复制成功')).toBeVisible()
  // The copied text has a line before the title, which is skipped; the link and the code follow
  // with their labels, which are cut off below.
  const [, title, link, code] = (await page.evaluate(() => navigator.clipboard.readText())).split('\n')
  expect(title).toBe('【春日茶会】')

  const computer = await browser.newPage()
  await computer.goto(link.replace('下载链接：', ''))
  const prove = async (given: string) => {
    await computer.getByLabel('提取码').fill(given)
    await computer.getByText('下载照片').click()
  }
  await prove('000000')
  await expect(computer.getByRole('alert')).toHaveText('提取码错误')
  // Listens before the right code is sent, so that a quick download isn't missed.
  const download = computer.waitForEvent('download')
  await prove(code.replace('提取码：', ''))
  const file = await download
  expect(file.suggestedFilename()).toBe('春日茶会_N.zip')
  expect(statSync(await file.path()).size).toBeGreaterThan(100_000)
  await computer.close()
})

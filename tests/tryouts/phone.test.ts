/*
 * Exercises what the app asks of a phone (scanning, contacts, position, video) in a browser that
 * has to stand in for it. The tryout prints results as JSON or says that there is none, and the
 * tests read that text. Some switch a capability off through `window.virtualPhone` to see the
 * refusal.
 */
import { readFile } from 'node:fs/promises'
import { expect, test, tryout } from '../phone'

test.beforeEach(async ({ page }) => {
  await page.goto(tryout('phone'))
})

test('without a camera a code is read from a picture, or typed', async ({ page }) => {
  await page.getByText('扫一扫', { exact: true }).click()
  const scanner = page.locator('dialog')
  // A QR code of "https://api.orlimo.example/saoCircle/7_12".
  await scanner.locator('[type=file]').setInputFiles('tests/tryouts/code.png')
  await expect(scanner.getByPlaceholder('二维码内容')).toHaveValue(/saoCircle/)
  await scanner.getByText('确定').click()
  // The 7 is the part before the underscore in the code's "7_12".
  await expect(page.getByText('"circleId": "7"')).toBeVisible()

  await page.getByText('扫一扫', { exact: true }).click()
  // Cancelling has to finish the scan without a result, not leave the page waiting.
  await scanner.getByText('取消').click()
  await expect(page.getByText('没有结果')).toBeVisible()
})

test('a contact becomes a contact file, unless the address book is closed', async ({ page }) => {
  const save = async () => {
    await page.getByText('存入手机').click()
    await expect(page.getByText('是否保存到手机通讯录')).toBeVisible()
    await page.locator('.uni-modal__btn_primary').click()
  }
  // Listens before the save that starts the download, or the event could pass unnoticed.
  const download = page.waitForEvent('download')
  await save()
  await expect(page.getByText('保存成功')).toBeVisible()
  const file = await readFile(await (await download).path(), 'utf8')
  // A contact file ends its lines with CR and LF and parts a company's units with semicolons, so
  // the one inside the name must arrive with a backslash before it.
  expect(file).toContain('FN:林晓岚\r\nTEL;TYPE=CELL:13800000001\r\nORG:岚山茶业\\; 杭州\r\n')

  await page.evaluate(() => window.virtualPhone.set({ contacts: 'closed' }))
  await save()
  await expect(page.getByText('保存失败')).toBeVisible()
})

test('the position is the browser’s own, else a fixed place, and may be missing', async ({ page, context }) => {
  const locate = () => page.getByText('当前位置').click()
  // No permission has been granted yet, so this first answer is the fixed place. The coordinates
  // set below differ from it, which shows where the second answer comes from.
  await locate()
  await expect(page.getByText('"latitude": 30.2461')).toBeVisible()
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 31.5, longitude: 121.5 })
  await locate()
  await expect(page.getByText('"latitude": 31.5')).toBeVisible()
  // This setting wins even though the browser may still tell its position.
  await page.evaluate(() => window.virtualPhone.set({ position: 'none' }))
  await locate()
  await expect(page.getByText('没有结果')).toBeVisible()
})

test('a video is uploaded, and its length is known however long the browser takes', async ({ page, signIn }) => {
  await signIn()
  // The page was opened before the sign-in, so it has to load again to start with the session.
  await page.reload()
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('选择视频').click()
  await (await chooser).setFiles('backend/bucket/demo/videos/tea.mp4')
  await expect(page.getByText(/"url": "http.*\.mp4"/)).toBeVisible()
  // The first digit must not be 0, so an unknown length reported as 0 fails.
  await expect(page.getByText(/"duration": [1-9]/)).toBeVisible()
})

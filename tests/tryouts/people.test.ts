/*
 * Tries two search fields, one that runs by itself and one that waits for Enter, and a list for
 * choosing several people, whose button carries the count.
 */
import { expect, test, tryout } from '../phone'

test('a search runs at every pause, or with a button when it is asked for', async ({ page }) => {
  await page.goto(tryout('people'))
  const [quick, patient] = [0, 1].map((place) =>
    page.locator('input[type=search], input[enterkeyhint=search]').nth(place),
  )
  const shown = (name: string) => expect(page.getByText(name)).toBeVisible()
  await shown('周明远')
  await quick.fill('林')
  await shown('林晓岚')
  await expect(page.getByText('周明远')).toBeHidden()
  await page.locator('.i-ri-close-circle-fill').first().click()
  await shown('周明远')

  await patient.fill('陈')
  // A pause without Enter. If the second field searched by itself, 周明远 would be gone from the list
  // afterwards.
  await page.waitForTimeout(600)
  await shown('周明远')
  await patient.press('Enter')
  await expect(page.getByText('周明远')).toBeHidden()
  await shown('陈小满')
})

test('people are chosen all at once or one by one, but for those who are in already', async ({ page }) => {
  await page.goto(tryout('people'))
  const invite = (count: number) => page.getByText(`邀请(${count})`)
  await page.getByText('周明远').click()
  // Whoever is in already cannot be chosen, so the tap leaves the count at 0.
  await expect(invite(0)).toBeVisible()
  await page.getByText('全选').click()
  // Takes one person out again after choosing all; the remaining 3 are what the sheet lists,
  // without 顾南.
  await page.getByText('顾南').click()
  await invite(3).click()
  const sheet = page.locator('.sar-popup', { hasText: '邀请的人' })
  await expect(sheet.getByText('陈小满')).toBeInViewport()
  await expect(sheet.getByText('顾南')).toHaveCount(0)
  await sheet.getByText('确定').click()
  await expect(sheet).toBeHidden()
})

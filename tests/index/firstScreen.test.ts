import { expect, test } from '../phone'

test('the next start shows the card before any script has come, but not to the next user', async ({ page, signIn }) => {
  test.skip(Boolean(process.env.LIVE), 'the built app alone shows it')
  await signIn()
  await page.goto('/')
  await expect.poll(() => page.evaluate(() => localStorage.getItem('firstScreen'))).toBeTruthy()

  await page.route('**/*.js', () => {}) // They never come.
  await page.goto('/', { waitUntil: 'commit' })
  await expect(page.getByText('林晓岚', { exact: true })).toBeVisible()

  await page.evaluate(() => localStorage.removeItem('token'))
  await page.goto('/', { waitUntil: 'commit' })
  await page.waitForTimeout(500)
  await expect(page.getByText('林晓岚', { exact: true })).toBeHidden()
})

test('the document brings all styles of the home tab: those that come later change nothing', async ({
  page,
  signIn,
}) => {
  test.skip(Boolean(process.env.LIVE), 'the built app alone has them in parts')
  await signIn()
  await page.goto('/')
  const sheets = page.locator('link[rel=prefetch]')
  await expect(sheets).toHaveCount(3) // Some seconds later, when nothing moves any more.
  const before = await page.screenshot()

  for (const sheet of await sheets.all()) await page.addStyleTag({ url: (await sheet.getAttribute('href'))! })
  expect((await page.screenshot()).equals(before)).toBe(true)
})

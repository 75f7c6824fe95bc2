import { linkedPages } from '../../src/app/linkedPages'
import type {} from '../../src/platform/firstAnswer'
import { expect, test } from '../phone'

// Only there each of them has something to show.
test.use({ world: 'demo' })

for (const viewer of ['a guest', '13800000002'])
  test(`what a shared link opens asks for its record once, for ${viewer}`, async ({ page, signIn }) => {
    if (viewer !== 'a guest') await signIn(viewer)
    const calls: string[] = []
    page.on('request', (request) => calls.push(request.url().split('/api/')[1]))
    for (const [path, { call, example }] of Object.entries(linkedPages)) {
      await page.goto('about:blank')
      calls.length = 0
      await page.goto(`/#${path}?${example}`)
      await page.waitForLoadState('networkidle')
      expect(calls.filter((one) => one === call)).toEqual([call])
      // What the document asked was what the page wanted to know.
      expect(await page.evaluate(() => Boolean(globalThis.firstCall))).toBe(false)
    }
  })

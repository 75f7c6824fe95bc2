/*
 * Measures how the app opens: first loads as a guest and as a user, the wait after a tap on each
 * tab, and the compressed size of the ten largest scripts, which needs a finished build on the
 * disk.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { test } from '../bench/bench'

const user = '13800000001'
test.use({ world: 'demo' })

test('the first load of the start page and the home tab', async ({ firstLoads }) => {
  await firstLoads({ 'start page': '/' })
  await firstLoads({ 'home tab': '/' }, user)
})

test('from one tab to the next', async ({ page, signIn, longestWaits, tell }) => {
  await signIn(user)
  await page.goto('/')
  await page.waitForTimeout(2000)
  // The app starts on the home tab, so that one comes last and each tap really changes the tab.
  for (const title of ['社群', '消息', '我的', '首页']) {
    const { paint } = await longestWaits(page, () => page.locator('.uni-tabbar__item', { hasText: title }).click())
    tell(title, `${paint} ms to the next paint`)
  }
})

test('the largest scripts of the build, compressed', ({ tell }) => {
  const assets = 'dist/build/h5/assets'
  readdirSync(assets)
    .filter((name) => name.endsWith('.js'))
    .map((name) => [name, gzipSync(readFileSync(`${assets}/${name}`)).length / 1024] as const)
    .sort(([, a], [, b]) => b - a)
    .slice(0, 10)
    .forEach(([name, size]) => tell(name, `${size.toFixed(1)} KB`))
})

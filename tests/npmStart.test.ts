import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { resolve } from 'node:path'
import { expect, test } from '@playwright/test'
import { startServer } from './server'

const outside = resolve(tmpdir(), `secret-${process.pid}.map`)
const kept = resolve('.data/secret.html')

// What nobody has opened yet is translated first.
test.describe.configure({ timeout: 90_000 })

let server: Awaited<ReturnType<typeof startServer>>
test.beforeEach(async () => (server = await startServer('npm', 'start')))
test.afterEach(() => server.end())

test('npm start hands out no file but the app’s own, and ends with npm', async () => {
  mkdirSync('.data', { recursive: true })
  for (const file of [outside, kept]) writeFileSync(file, '{ "sources": ["secret"], "mappings": "" }')
  const { address } = server
  const { port } = new URL(address)

  /** What comes back when this stands in a request's first line: browsers would tidy it up. */
  async function answerTo(target: string, headers = ['Connection: close'], rest = '') {
    const socket = connect(Number(port), 'localhost').on('error', () => {})
    let answer = ''
    socket.on('data', (text) => (answer += text))
    const lines = [`GET ${target} HTTP/1.1`, `Host: localhost:${port}`, ...headers, '', rest]
    socket.write(lines.join('\r\n'))
    await new Promise((done) => socket.on('close', done))
    return answer
  }

  const readByPlugin = '?vue&type=style&src=true&lang.css'
  for (const target of [
    ...['', '?raw', '?import&raw??', '?url&inline', readByPlugin].map((query) => `/@fs${outside}${query}`),
    ...['', '?raw', '?import&raw??', readByPlugin].map((query) => `/.data/secret.html${query}`),
    `/node_modules/.vite/deps/${'../'.repeat(20)}${outside}`,
    `/.env${readByPlugin}`,
  ]) {
    expect(await answerTo(target), target).not.toMatch(/"secret"|SIGNING_TEXT/)
  }

  // Broken requests end nothing but themselves.
  await answerTo('http://[')
  const upgrade = ['Connection: Upgrade', 'Upgrade: websocket', 'Sec-WebSocket-Version: 13']
  await answerTo('//', upgrade)
  await answerTo('/phone/pushes', [...upgrade, `Sec-WebSocket-Key: ${'A'.repeat(22)}==`], 'no frame at all')
  expect(await answerTo('/')).toContain('id="app"')

  server.end()
  await expect.poll(() => answerTo('/'), { timeout: 20_000 }).toBe('')
  rmSync(outside)
  rmSync(kept)
})

test('beside the phone frame, a tap signs somebody in, starts over, or opens a page with its query', async ({
  browser,
}) => {
  const { address } = server
  const page = await browser.newPage({ viewport: { width: 1200, height: 900 }, isMobile: false })
  const phone = page.frameLocator('iframe')
  await page.goto(address)
  await page.getByRole('button', { name: '林晓岚' }).click()
  await expect(phone.getByText('岚山茶业').first()).toBeVisible({ timeout: 20_000 })
  await page.getByRole('button', { name: '重新开始' }).click()
  await expect(phone.getByText('岚山茶业')).toHaveCount(0, { timeout: 20_000 })
  await page.getByText('打开页面', { exact: true }).click()
  await page.getByLabel('参数').fill('id=7')
  await page.getByRole('button', { name: 'album/albumIndex' }).click()
  await expect.poll(() => page.frames()[1].url(), { timeout: 20_000 }).toMatch(/#\/pages\/album\/albumIndex\?id=7$/)
})

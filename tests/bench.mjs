/**
 * How fast the built app opens on a mid-range phone with a slow connection, beside an empty page of the same
 * framework in the same run: only the ratios compare from one machine to another.
 */
import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { cpSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { chromium } from '@playwright/test'

/**
 * An odd number, so that the median is a figure that was really measured.
 */
const runs = 5

/** The smallest app that the page framework can make, built the way ours is. */
function buildEmptyApp() {
  // Two folders below the project, which is why the build command further down reaches the modules
  // through `../../`.
  const root = 'dist/empty'
  const files = {
    'src/main.ts':
      "import { createSSRApp } from 'vue'\nimport App from './App.vue'\nexport function createApp() {\n  const app = createSSRApp(App)\n  return { app }\n}",
    'src/App.vue': '<script>export default {}</script>',
    'src/pages.json': '{ "pages": [{ "path": "pages/index", "style": {} }] }',
    'src/pages/index.vue': '<template><view>Orlimo</view></template>',
    'vite.config.mts':
      "import uni from '@dcloudio/vite-plugin-uni'\nexport default { plugins: [(uni.default ?? uni)()] }",
  }
  // Also creates the root folder, so it has to come before the files are written.
  mkdirSync(`${root}/src/pages`, { recursive: true })
  for (const [name, text] of Object.entries(files)) writeFileSync(`${root}/${name}`, text)
  // The page shell and the manifest are the app's own, so the two builds differ in their code and
  // not in their frame.
  for (const name of ['index.html', 'package.json']) cpSync(name, `${root}/${name}`)
  cpSync('src/manifest.json', `${root}/src/manifest.json`)
  // Runs inside the empty app's folder, and the two variables point the framework there as well.
  // Its normal output is dropped, while errors still show.
  execFileSync('node', ['../../node_modules/@dcloudio/vite-plugin-uni/bin/uni.js', 'build'], {
    cwd: root,
    env: { ...process.env, UNI_INPUT_DIR: `${process.cwd()}/${root}/src`, VITE_ROOT_DIR: `${process.cwd()}/${root}` },
    stdio: ['ignore', 'ignore', 'inherit'],
  })
}

async function serve(app) {
  // Port 0 lets the system pick a free one, so both servers can run side by side.
  const env = { ...process.env, PORT: '0', APP: app }
  const server = spawn('node', ['dist/backend/serve.js'], { env, stdio: ['ignore', 'pipe', 'inherit'] })
  // The address is read from the first thing the server prints; if that held none, the next line
  // would throw.
  const [greeting] = await once(server.stdout, 'data')
  return { server, address: /http:\S+/.exec(String(greeting))[0] }
}

/**
 * Sorts a copy, as sorting works in place. Of 9, 1, 5, 3 and 7 it takes index 2 of the sorted
 * list, which is 5; with an even number of values it would take the upper of the middle two.
 */
const median = (values) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]

/**
 * Opens an address with an empty cache and tells when the page had painted its largest part, and how much script that
 * took. `storage`: the phone has been used before, by this user.
 */
async function firstLoad(browser, address, storage) {
  const loads = []
  for (let turn = 0; turn < runs; turn++) {
    // A new context for each turn, so that no storage or cache is carried over.
    const context = await browser.newContext({ viewport: { width: 412, height: 823 }, isMobile: true, hasTouch: true })
    await context.addInitScript(
      (entries) => {
        // This script also runs on the blank page between two visits, where reading `localStorage`
        // throws.
        if (location.protocol === 'about:') return
        entries.forEach(([key, value]) => localStorage.setItem(key, value))
        // A picture that fills the screen doesn't count as its largest part; then the first paint does.
        const note = (list) => (window.largestPaint = list.getEntries().at(-1).startTime)
        // Both observers write to the same variable, and the latest report wins: the first paint
        // stands until a largest paint is told. With `buffered` they also hear of paints from
        // before they were set up.
        new PerformanceObserver(note).observe({ type: 'paint', buffered: true })
        new PerformanceObserver(note).observe({ type: 'largest-contentful-paint', buffered: true })
      },
      Object.entries(storage ?? {}),
    )
    const page = await context.newPage()
    // An unhurried first visit lets the app settle its storage for this user. The blank page then
    // ends it, so the measured load starts from nothing.
    if (storage) {
      await page.goto(address)
      await page.waitForTimeout(4000)
      await page.goto('about:blank')
    }
    const phone = await context.newCDPSession(page)
    let script = 0
    // The type of a file is known when its response begins, its size only when it has finished, so
    // the request's id joins the two.
    const scripts = new Set()
    phone.on('Network.responseReceived', ({ requestId, type }) => type === 'Script' && scripts.add(requestId))
    phone.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
      // Counts bytes as they came over the network, so compressed scripts count with their
      // compressed size.
      if (scripts.has(requestId)) script += encodedDataLength
    })
    await phone.send('Network.enable')
    // Removes the files from the first visit but leaves the storage, so the user stays logged in.
    await phone.send('Network.clearBrowserCache')
    // The protocol wants bytes per second, hence the division by 8: 1475 kilobits come to 188,800
    // bytes per second down, and 675 to 86,400 up. The latency is in ms.
    await phone.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 562,
      downloadThroughput: (1475 * 1024) / 8,
      uploadThroughput: (675 * 1024) / 8,
    })
    // Set only now, so that the first visit isn't slowed down along with the measured one.
    await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    await page.goto(address, { waitUntil: 'load' })
    // Larger parts may still be painted after the load event, and they replace the earlier figure.
    await page.waitForTimeout(5000)
    const largest = await page.evaluate(() => window.largestPaint)
    loads.push({ largest, script })
    await context.close()
  }
  // Each figure has its own median, so the two may come from different turns.
  return { largest: median(loads.map((load) => load.largest)), script: median(loads.map((load) => load.script)) }
}

/** From the tap to the next paint, as the browser itself times it. */
async function taps(browser, address, storage, selectors) {
  const context = await browser.newContext({ viewport: { width: 412, height: 823 }, isMobile: true, hasTouch: true })
  await context.addInitScript((entries) => {
    entries.forEach(([key, value]) => localStorage.setItem(key, value))
    window.slowest = 0
    // One tap causes several events, and the slowest of them is what the user waits for. Events
    // shorter than 16 ms aren't reported.
    new PerformanceObserver((list) => {
      for (const { duration } of list.getEntries()) window.slowest = Math.max(window.slowest, duration)
    }).observe({ type: 'event', durationThreshold: 16 })
  }, Object.entries(storage))
  const page = await context.newPage()
  await page.goto(address)
  await page.waitForTimeout(2000)
  // The app has started by now, so only the taps are slowed down.
  await (await context.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const times = {}
  for (const selector of selectors) {
    // Starts anew for each tap; a tap that stays at 0 had no event long enough to be reported.
    await page.evaluate(() => (window.slowest = 0))
    await page.locator(selector).first().click()
    await page.waitForTimeout(1500)
    times[selector] = await page.evaluate(() => window.slowest)
  }
  await context.close()
  return times
}

// Has to come before the servers, as one of them serves its result. The app itself and the backend
// must have been built already.
buildEmptyApp()
const [empty, app] = [await serve('dist/empty/dist/build/h5'), await serve('dist/build/h5')]
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' })

const login = await (
  await fetch(`${app.address}backstage/login`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: '{"phone":"13800000001"}',
  })
).json()
/**
 * Written the way the framework keeps its storage: a value that isn't a string is wrapped together
 * with its type, a string such as the token stands as it is.
 */
const signedIn = {
  launchFlag: '{"type":"boolean","data":true}',
  userInfo: JSON.stringify({ type: 'object', data: login }),
  token: login.token,
}

/**
 * Measured first, because `tell` divides by it: 3000 ms against 2000 ms here would read 1.50, and
 * the empty page itself always reads 1.00.
 */
const base = await firstLoad(browser, empty.address)
const tell = (name, { largest, script }) =>
  console.log(
    `${name.padEnd(12)} largest paint ${(largest / base.largest).toFixed(2)} (${Math.round(largest)} ms),`,
    `script ${(script / base.script).toFixed(2)} (${Math.round(script / 1024)} KB)`,
  )
console.log('First load, against an empty page of the same framework:')
tell('empty page', base)
tell('start page', await firstLoad(browser, app.address))
tell('home tab', await firstLoad(browser, app.address, signedIn))

console.log('\nFrom the tap to the next paint, in ms (200 at most):')
/**
 * The app starts on 首页, so that tab comes last and every tap really changes the page.
 */
const tabs = ['社群', '消息', '我的', '首页'].map((title) => `.uni-tabbar__item:has-text("${title}")`)
// Prints the figures alone, in the order of the tabs above.
console.log(Object.values(await taps(browser, app.address, signedIn, tabs)).join(', '))

console.log('\nThe largest scripts of the build, compressed:')
const assets = 'dist/build/h5/assets'
// Sizes are of each file compressed by itself, in KB, with the ten largest first.
readdirSync(assets)
  .filter((name) => name.endsWith('.js'))
  .map((name) => [name, gzipSync(readFileSync(`${assets}/${name}`)).length / 1024])
  .sort(([, a], [, b]) => b - a)
  .slice(0, 10)
  .forEach(([name, size]) => console.log(`${size.toFixed(1).padStart(7)} KB  ${name}`))

await browser.close()
// The servers are child processes that don't end by themselves, and the script would wait for
// them.
empty.server.kill()
app.server.kill()

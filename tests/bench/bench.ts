import type { BrowserContext, Page } from '@playwright/test'
import { test as base } from '../phone'
import { startServer } from '../server'
import { buildEmptyApp } from './emptyApp'

/**
 * How the built app feels on a mid-range phone with a slow connection. An area adds its measures in a file
 * `<name>.bench.ts` among its tests, which `npm run bench -- <name>` runs alone:
 *
 *     test.use({ world: 'albums' })
 *     test('the photo wall', async ({ page, firstLoads, longestWaits, tell }) => {
 *       await firstLoads({ 'album by its link': '#/pages/album/albumIndex?id=1' })
 *       …
 *       tell('leafing through', `${(await longestWaits(page, leafThrough)).paint} ms`)
 *     })
 */
interface Bench {
  /**
   * Opens each of these addresses with an empty cache, beside an empty page of the same framework, and tells when it
   * had painted its largest part. Only the ratios compare from one machine to another. With a phone number, the phone
   * has been used before, by this user.
   */
  firstLoads(addresses: Record<string, string>, phoneNumber?: string): Promise<void>
  /**
   * What somebody has to wait for while `act` goes on, in ms (200 at most): from a touch to the next paint, and for the
   * longest piece of work, during which no touch would be heard.
   */
  longestWaits(page: Page, act: () => Promise<unknown>): Promise<{ paint: number; work: number }>
  tell(name: string, figure: string): void
}

const rounds = 5
const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]

const slowDown = async (page: Page) => {
  const phone = await page.context().newCDPSession(page)
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return phone
}

interface Load {
  /** When the page's largest part was painted, in ms. */
  largest: number
  /** In bytes, as they travelled. */
  script: number
  all: number
}

async function load(context: BrowserContext, address: string, isKnown: boolean): Promise<Load> {
  await context.addInitScript(() => {
    const times = ((window as unknown as { paints: number[] }).paints = [0])
    const note = (list: PerformanceObserverEntryList) =>
      times.push(...list.getEntries().map(({ startTime }) => startTime))
    // A picture that fills the screen doesn't count as its largest part; then the first paint does.
    new PerformanceObserver(note).observe({ type: 'paint', buffered: true })
    new PerformanceObserver(note).observe({ type: 'largest-contentful-paint', buffered: true })
  })
  const page = await context.newPage()
  if (isKnown) {
    await page.goto(address)
    await page.waitForTimeout(4000)
    await page.goto('about:blank')
  }
  const phone = await slowDown(page)
  const travelled = { script: 0, all: 0 }
  const scripts = new Set<string>()
  phone.on('Network.responseReceived', ({ requestId, type }) => type === 'Script' && scripts.add(requestId))
  phone.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    travelled.all += encodedDataLength
    if (scripts.has(requestId)) travelled.script += encodedDataLength
  })
  await phone.send('Network.enable')
  await phone.send('Network.clearBrowserCache')
  await phone.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 562,
    downloadThroughput: (1475 * 1024) / 8,
    uploadThroughput: (675 * 1024) / 8,
  })
  await page.goto(address, { waitUntil: 'load' })
  await page.waitForTimeout(5000)
  const largest = await page.evaluate(() => Math.max(...(window as unknown as { paints: number[] }).paints))
  return { largest, ...travelled }
}

export const test = base.extend<Bench, { emptyPage: string }>({
  emptyPage: [
    // eslint-disable-next-line no-empty-pattern -- the test runner reads the fixtures' names from it
    async ({}, use) => {
      const { address, end } = await startServer('env', `APP=${buildEmptyApp()}`, 'node', 'dist/backend/serve.js')
      await use(address)
      end()
    },
    { scope: 'worker' },
  ],

  // eslint-disable-next-line no-empty-pattern
  tell: ({}, use) => use((name, figure) => console.log(`  ${name.padEnd(20)} ${figure}`)),

  firstLoads: async ({ browser, address, emptyPage, signIn, tell }, use) => {
    await use(async (addresses, phoneNumber) => {
      const pages = { 'empty page': emptyPage, ...addresses }
      const loads: Record<string, Load[]> = {}
      // Round by round, so that whatever else keeps the machine busy slows all of them alike.
      for (let round = 0; round < rounds; round++)
        for (const [name, path] of Object.entries(pages)) {
          const context = await browser.newContext()
          const isKnown = Boolean(phoneNumber) && path !== emptyPage
          if (isKnown) await signIn(phoneNumber, context)
          ;(loads[name] ??= []).push(await load(context, new URL(path, address).href, isKnown))
          await context.close()
        }

      const middle = (name: string, what: keyof Load) => median(loads[name].map((one) => one[what]))
      for (const name of Object.keys(pages)) {
        const largest = middle(name, 'largest')
        const ratio = (largest / middle('empty page', 'largest')).toFixed(2)
        const [script, all] = [middle(name, 'script'), middle(name, 'all')].map((bytes) => Math.round(bytes / 1024))
        tell(name, `largest paint ${ratio} (${Math.round(largest)} ms), ${script} KB of script, ${all} KB in all`)
      }
    })
  },

  // eslint-disable-next-line no-empty-pattern
  longestWaits: ({}, use) =>
    use(async (page, act) => {
      const phone = await slowDown(page)
      await page.evaluate(() => {
        const waits = { event: 0, longtask: 0 }
        Object.assign(window, { waits })
        const note = (list: PerformanceObserverEntryList) => {
          for (const { entryType, duration } of list.getEntries()) {
            const kind = entryType as keyof typeof waits
            waits[kind] = Math.max(waits[kind], Math.round(duration))
          }
        }
        for (const type of Object.keys(waits))
          new PerformanceObserver(note).observe({ type, durationThreshold: 16 } as PerformanceObserverInit)
      })
      await act()
      // The last paint is told a moment later.
      await page.waitForTimeout(1500)
      const waits = await page.evaluate(
        () => (window as unknown as { waits: Record<'event' | 'longtask', number> }).waits,
      )
      await phone.detach()
      return { paint: waits.event, work: waits.longtask }
    }),
})

export { expect, seen, tap } from '../phone'

import { test as base, expect, type BrowserContext, type Page } from '@playwright/test'
import { startServer } from './server'

export interface Phone {
  /** What each test starts with, on a June morning: a file of backend/worlds/tests/. */
  world: string
  /** Does something behind the users' backs; backend/ has the actions by name. */
  backstage(action: string, fields?: Record<string, unknown>): Promise<unknown>
  /** The phone is in this demo account's hands, past the guide. A second phone is a context of its own. */
  signIn(phoneNumber?: string, phone?: BrowserContext): Promise<void>
}

/** The built app, or with LIVE=1 the sources as they stand. */
const server = process.env.LIVE ? 'node_modules/@dcloudio/vite-plugin-uni/bin/uni.js' : 'dist/backend/serve.js'

/** Each worker has a backend of its own. */
export const test = base.extend<Phone & { soundPages: void }, { address: string }>({
  /** A page that throws spoils its test, on whichever phone. */
  soundPages: [
    async ({ browser }, use) => {
      const faults: string[] = []
      const watch = (phone: BrowserContext) => {
        phone.on('weberror', (fault) => faults.push(String(fault.error().stack)))
        // Vue logs what it catches. What a line that drops keeps from loading is no fault.
        phone.on('console', (line) => {
          if (line.type() === 'error' && /^\w*Error\b(?!: (Unable to preload|Failed to fetch))/.test(line.text()))
            faults.push(line.text())
        })
      }
      browser.on('context', watch)
      await use()
      browser.off('context', watch)
      expect(faults).toEqual([])
    },
    { auto: true },
  ],

  address: [
    // eslint-disable-next-line no-empty-pattern -- the test runner reads the fixtures' names from it
    async ({}, use) => {
      const { address, end } = await startServer('node', server)
      await use(address)
      end()
    },
    { scope: 'worker' },
  ],
  world: ['people', { option: true }],
  baseURL: ({ address }, use) => use(address),

  backstage: [
    async ({ address, world }, use) => {
      const backstage: Phone['backstage'] = async (action, fields = {}) => {
        const answer = await fetch(`${address}backstage/${action}`, {
          method: 'POST',
          headers: { 'content-type': 'application/json' },
          body: JSON.stringify(fields),
        })
        if (!answer.ok) throw new Error(`${action}: ${await answer.text()}`)
        return answer.json()
      }
      await backstage('world', { name: world, time: '2026-06-01 10:00' })
      await use(backstage)
    },
    { auto: true },
  ],

  signIn: async ({ backstage, context }, use) => {
    await use(async (phoneNumber = '13800000001', phone = context) => {
      const userInfo = (await backstage('login', { phone: phoneNumber })) as { token: string }
      await phone.addInitScript(
        ([record, token]) => {
          // A new page is blank at first, and keeps nothing.
          if (origin === 'null' || sessionStorage.getItem('signed in')) return
          sessionStorage.setItem('signed in', 'once')
          localStorage.setItem('launchFlag', JSON.stringify({ type: 'boolean', data: true }))
          localStorage.setItem('userInfo', JSON.stringify({ type: 'object', data: record }))
          localStorage.setItem('token', token)
        },
        [userInfo, userInfo.token] as const,
      )
    })
  },
})

export { expect }

export { tryout } from '../src/tryouts/address'

/** A text on the page in front: covered pages stay in the document. */
export const seen = (page: Page, text: string | RegExp) =>
  page.getByText(text, { exact: true }).filter({ visible: true })
/** Taps a text on the page in front. */
export const tap = (page: Page, text: string | RegExp) => seen(page, text).last().click()
/** A field of the page in front. */
export const field = (page: Page, placeholder: string) => page.getByPlaceholder(placeholder).filter({ visible: true })
/** Types into a field of the page in front, found by its placeholder. */
export const fill = (page: Page, placeholder: string, text: string) => field(page, placeholder).last().fill(text)

/** What the app has stored under a key. */
export const stored = (page: Page, key: string) =>
  page.evaluate((name) => {
    const text = localStorage.getItem(name)
    return text?.startsWith('{"type"') ? JSON.parse(text).data : text
  }, key)

/** The fields that the next call of this name sends. */
export const sentTo = async (page: Page, call: string) => (await page.waitForRequest(`**/${call}`)).postDataJSON()

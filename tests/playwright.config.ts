import { defineConfig } from '@playwright/test'
import { chromium } from './chromium'

const isLive = Boolean(process.env.LIVE)

export default defineConfig({
  testDir: '.',
  outputDir: '../test-results',
  fullyParallel: true,
  workers: isLive ? 2 : 4,
  // Limits that only a broken page reaches, however busy the machine is. Live, what nobody has opened yet is translated first.
  timeout: isLive ? 180_000 : 90_000,
  expect: { timeout: isLive ? 30_000 : 15_000 },
  // What passes at the second try is named as flaky.
  retries: 1,
  reporter: 'list',
  use: {
    // Soon enough for whoever looks for what isn't there.
    actionTimeout: isLive ? 30_000 : 15_000,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    // A packed app's pages are files that read the files beside them.
    launchOptions: { executablePath: chromium(), args: ['--allow-file-access-from-files'] },
    screenshot: 'only-on-failure',
  },
})

import { defineConfig } from '@playwright/test'
import { chromium } from './chromium'

const isLive = Boolean(process.env.LIVE)

export default defineConfig({
  testDir: '.',
  outputDir: '../test-results',
  fullyParallel: true,
  workers: isLive ? 2 : 4,
  // What nobody has opened yet is translated first.
  timeout: isLive ? 90_000 : 30_000,
  expect: { timeout: isLive ? 20_000 : 5000 },
  retries: 0,
  reporter: 'list',
  use: {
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

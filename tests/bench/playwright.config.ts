import { defineConfig } from '@playwright/test'
import tests from '../playwright.config'

/** Figures are for people to read: no check depends on them, since a busy machine would turn a good change red. */
export default defineConfig({
  ...tests,
  testDir: '..',
  testMatch: '**/*.bench.ts',
  workers: 1,
  timeout: 0,
  use: { ...tests.use, viewport: { width: 412, height: 823 }, screenshot: 'off' },
})

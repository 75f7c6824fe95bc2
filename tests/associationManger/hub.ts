import type { Page } from '@playwright/test'
import { expect } from '../phone'

/** Covered pages stay in the document. */
export const seen = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true })
export const tap = (page: Page, text: string) => seen(page, text).click()
export const home = (id: number) => `/pages/association/associationDetail?circleId=${id}`

export async function openHub(page: Page, id: number) {
  await page.goto(`/#${home(id)}`)
  await tap(page, '更多')
  await expect(seen(page, '社群介绍')).toBeVisible()
}

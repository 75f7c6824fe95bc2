/*
 * Gives the address of a community's home and opens the hub behind it, ready once 社群介绍 is visible.
 */
import type { Page } from '@playwright/test'
import { expect, seen, tap } from '../phone'

export const home = (id: number) => `/pages/association/associationDetail?circleId=${id}`

export async function openHub(page: Page, id: number) {
  await page.goto(`/#${home(id)}`)
  await tap(page, '更多')
  await expect(seen(page, '社群介绍')).toBeVisible()
}

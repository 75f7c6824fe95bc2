import type { Page } from '@playwright/test'

interface Point {
  x: number
  y: number
}

/** A finger that moves over the page, perhaps after it has rested for a while. */
export async function drag(page: Page, from: Point, to: Point, rest = 0) {
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  const point = (share: number) => ({ x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share })
  await touch('touchStart', from)
  await page.waitForTimeout(rest)
  for (let step = 1; step <= 10; step++) await touch('touchMove', point(step / 10))
  await touch('touchEnd')
}

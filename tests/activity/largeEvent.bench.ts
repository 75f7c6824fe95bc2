/*
 * Measures how long an unrelated call to the backend takes while heavy work on one large activity
 * goes on. `waits` runs a loop of small requests beside each action and reports the slowest. The
 * steps build on each other: the enrolment comes first, and the organiser's desk then counts it.
 */
import { seen, tap, test } from '../bench/bench'

test.use({ world: 'largeEvent' })

test('how long others wait for an activity with 5,000 participants', async ({
  page,
  browser,
  baseURL,
  address,
  signIn,
  backstage,
  tell,
}) => {
  /** The longest that somebody else's call waits while this goes on. */
  async function waits(name: string, act: () => Promise<unknown>) {
    let longest = 0
    let isOver = false
    // One request at a time: the next starts once the last body has been read, so the figure is
    // the delay of a single caller and not of a queue made here.
    const others = (async () => {
      while (!isOver) {
        const start = performance.now()
        await (
          await fetch(`${address}api/activity-service/activity/getActivityInfo`, { method: 'POST', body: '{}' })
        ).text()
        longest = Math.max(longest, performance.now() - start)
      }
    })()
    await act()
    isOver = true
    // The request still under way when the action ends is waited for and counts too; it may be the
    // slowest.
    await others
    tell(name, `${Math.round(longest)} ms`)
  }
  // An idle second gives the figure to compare the others with.
  await waits('nothing', () => page.waitForTimeout(1000))

  await signIn('13800000003')
  await page.goto('/#/pages/activity/activityEnroll?activityId=1001')
  await seen(page, '提交报名').waitFor()
  await waits('one enrolls', async () => {
    await tap(page, '提交报名')
    await tap(page, '确定')
    await tap(page, '确定')
    await seen(page, '支付成功').waitFor()
  })

  const organiser = await browser.newContext({ baseURL })
  await signIn('13800000001', organiser)
  const desk = await organiser.newPage()
  await waits('the desk opens', async () => {
    await desk.goto('/#/pages/activity/dataAnalysis?activityId=1001')
    // The 5,000 of the sample world and the one who has just enrolled.
    await seen(desk, '5001').first().waitFor()
  })
  await tap(desk, '导出表格')
  await waits('one exports', async () => {
    const answer = desk.waitForResponse('**/exportEnrollTable')
    await tap(desk, '确定')
    const table = await fetch((await (await answer).json()).data)
    tell('the spreadsheet', `${Math.round((await table.arrayBuffer()).byteLength / 1024)} KB`)
  })

  await waits('the fees fall due', () => backstage('clock', { time: '2026-06-10 18:00' }))
})

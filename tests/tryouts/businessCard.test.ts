/*
 * Reads cards as lines of visible text, one card per kind of viewer, and compares what is shown,
 * masked or marked as not filled in.
 */
import { expect, test, tryout } from '../phone'

const masked = '陌生人不可见'

test('contacts show to the owner, to friends and where strangers may look; empty lines stay empty', async ({
  page,
}) => {
  await page.goto(tryout('businessCard'))
  const lines = (viewer: string) =>
    page
      .locator(`.${viewer}`)
      .first()
      .evaluate((card) => (card as HTMLElement).innerText.split('\n').filter((line) => line.trim()))
  const tea = ['林晓岚', '创始人', '岚山茶业', '13800000001', 'lin@lanshan.example', '一杯好茶，交一群好朋友。']
  await expect(page.getByText(tea[0]).first()).toBeVisible()
  expect(await lines('own')).toEqual(tea)
  expect(await lines('exchanged')).toEqual(tea)
  expect(await lines('open')).toContain('ouyang@yunshang.example')
  // Skips name, title and company; the three contact lines after them must all be masked.
  expect((await lines('stranger')).slice(3)).toEqual([masked, masked, masked])
  expect(await lines('unknown')).toEqual(['阿依古丽·买买提江', '未填写', masked])
  expect(await lines('nobody')).toEqual(['微信用户', '未填写', masked])
})

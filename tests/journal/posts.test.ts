/*
 * Writes posts in the journal editor and compares the fields of the `addJournal` request with what
 * was entered. `add` brings in files through the action sheet, and `published` taps the button and
 * gives back the request's fields. The last test is about the place alone: it slows the phone's
 * location down to see what happens when somebody taps twice or leaves meanwhile.
 */
import type { Page } from '@playwright/test'
import { expect, sentTo, test } from '../phone'

test.use({ world: 'journal' })

/**
 * Starts to listen before the tap, or the request could be gone before anybody waits for it.
 * Token, signature and timestamp are taken out, so that the remaining fields can be compared as a
 * whole.
 */
const published = async (page: Page) => {
  const post = sentTo(page, 'addJournal')
  await page.locator('.sar-button').getByText('发布日志').click()
  const { token, sign, timestamp, ...fields } = await post
  return fields
}

async function add(page: Page, kind: '图片' | '视频', files: string[]) {
  await page.getByText('图片/视频').click()
  // The wait has to begin before the tap that opens the chooser, and is awaited only after it;
  // awaiting it here would block the tap for good.
  const chooser = page.waitForEvent('filechooser')
  await page.locator('.uni-actionsheet').getByText(kind).click()
  await (await chooser).setFiles(files.map((file) => `backend/bucket/demo/${file}`))
}

test('a post links goods from two visits to the picker, and has its place and pictures', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/journal/journalEdit')
  await page.locator('textarea').fill('100%手工 & 现炒')
  await add(page, '图片', ['photos/coffee.jpg', 'photos/lake.jpg'])
  await expect(page.locator('.i-ri-close-line')).toHaveCount(2)
  // Not done with `add`: with pictures already chosen a message comes instead of a file chooser,
  // and `add` would wait for one in vain.
  await page.getByText('图片/视频').click()
  await page.locator('.uni-actionsheet').getByText('视频').click()
  await expect(page.getByText('不能同时上传图片和视频')).toBeVisible()

  await page.getByText('关联商品').click()
  await expect(page.getByText('20号茶')).toBeVisible()
  await page.mouse.wheel(0, 5000)
  await page.getByText('21号茶').click()
  await page.getByText('确认').click()
  // The second visit narrows the list by a search that hides 21号茶's neighbour. The goods of the
  // first visit must survive it: `joinTypeJson` below holds both, in the order they were picked.
  await page.getByText('关联商品').click()
  await page.locator('input[enterkeyhint=search]').fill('7号茶')
  await expect(page.getByText('20号茶')).toBeHidden()
  // Without `exact` the text would also match longer names that contain it, such as 17号茶.
  await page.getByText('7号茶', { exact: true }).click()
  await page.getByText('确认').click()
  await expect(page.getByText('7号茶', { exact: true })).toBeVisible()
  await page.getByText('所在位置').click()
  await page.locator('.border-b').filter({ visible: true }).first().click()
  await page.locator('.confirm').click()

  // The pictures are only counted, as a list parted by commas. The text is expected as `encodeURI`
  // writes it: % becomes %25 and a space %20, while & stays as it is.
  const { imgs, ...fields } = await published(page)
  expect(imgs.split(',')).toHaveLength(2)
  expect(fields).toEqual({
    content: '100%25%E6%89%8B%E5%B7%A5%20&%20%E7%8E%B0%E7%82%92',
    journalType: 3,
    address: '龙井路10号',
    addressName: '浙江省杭州市西湖区龙井路10号云栖创意园',
    longitude: '120.146430',
    latitude: '30.243791',
    joinTypeJson: '[{"type":0,"objId":200121},{"type":0,"objId":200107}]',
  })
  await expect(page.getByText('发布成功')).toBeVisible()
})

test('a refused post stays as it is written, with its video', async ({ page, signIn, backstage }) => {
  await signIn()
  await page.goto('/#/pages/journal/journalEdit')
  await page.locator('.sar-button').getByText('发布日志').click()
  await expect(page.getByText('请填写日志内容')).toBeVisible()
  // One space is enough to pass the check that has just refused an empty text, and it arrives as
  // %20.
  await page.locator('textarea').fill(' ')
  await add(page, '视频', ['videos/tea.mp4'])
  await expect(page.locator('video')).toBeVisible()
  await backstage('next', { url: 'user-service/journal/addJournal', code: 1, message: '内容违规' })
  expect(await published(page)).toMatchObject({
    content: '%20',
    journalType: 4,
    time: expect.stringMatching(/^00:00:\d\d$/),
  })
  await expect(page.getByText('内容违规')).toBeVisible()
  // The refused draft is still there, so its video can be removed and the rest sent again. Then
  // `video` and `time` are missing from the request, and `journalType` falls from 4 to 0.
  await page.getByText('删除').click()
  const { video, time, ...fields } = await published(page)
  expect([video, time, fields.journalType]).toEqual([undefined, undefined, 0])
})

test('while the phone finds itself, a second tap and whoever has left get no map', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/journal/journalEdit')
  const place = page.getByText('所在位置')
  await place.waitFor()
  // Replaces the browser's location with one that fails after 800 ms and never succeeds, which
  // leaves time to act while the app is waiting.
  await page.evaluate(() => {
    navigator.geolocation.getCurrentPosition = (_found, fail) => void setTimeout(fail!, 800)
  })
  await place.click()
  // Both taps fall within the 800 ms. Had each opened a map, going back once would uncover the
  // other map and not the editor.
  await place.click()
  await expect(page.locator('.back')).toBeVisible()
  await page.waitForTimeout(300)
  await page.locator('.back').filter({ visible: true }).click()
  await expect(place).toBeVisible()

  await place.click()
  await page.locator('.uni-page-head-btn').filter({ visible: true }).click()
  // Longer than the 800 ms, so the failed location has come in by now and would have opened the
  // map over the page that was gone to.
  await page.waitForTimeout(1200)
  await expect(page).toHaveURL(/#\/(pages\/index\/index)?$/)
})

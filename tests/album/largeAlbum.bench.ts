/*
 * Measures an album of 10,000 photos: its first load for a guest, the weight of its thumbnails,
 * and how long the page keeps a finger waiting while scrolling, ticking and leafing. `measure`
 * wraps each action and reports its longest waits, so pauses within an action don't add to the
 * figures.
 */
import type { AlbumPhoto } from '../../src/api/records/album'
import { sized } from '../../src/lib/media/sized'
import { seen, tap, test } from '../bench/bench'
import { drag } from '../finger'

test.use({ world: 'largeAlbum' })

test('the first load of an album with 10,000 photos, for a guest', async ({ firstLoads }) => {
  await firstLoads({ 'album by its link': '#/pages/album/launchPage?id=1001&belongId=1001&recommendId=1001' })
})

test('through an album with 10,000 photos', async ({ page, longestWaits, tell }) => {
  // Listening starts before the page opens, or its first answer could be missed.
  const firstPhotos = page.waitForResponse('**/getAlbumPhotoList')
  await page.goto('#/pages/album/albumIndex?id=1001')
  const photos: AlbumPhoto[] = (await (await firstPhotos).json()).data
  const pictures = photos.map(
    async ({ url }) => (await (await fetch(sized(url, 'thumbnail'))).arrayBuffer()).byteLength,
  )
  // Without a starting value `reduce` throws on an empty list, so an album without photos ends the
  // run here.
  const bytes = (await Promise.all(pictures)).reduce((sum, size) => sum + size)
  tell(`${photos.length} thumbnails`, `${Math.round(bytes / 1024)} KB`)

  const measure = async (name: string, act: () => Promise<unknown>) => {
    const { paint, work } = await longestWaits(page, act)
    tell(name, `${paint} ms to the next paint, ${work} ms of work at most`)
  }
  // Three in a row; to look for the counter's text would take longer than what is measured.
  const end = (1000 / 3) * 128
  const scrollOn = () =>
    page.evaluate(() => {
      scrollBy(0, 500)
      // The position reached is handed back, so one call both scrolls and tells the loop whether
      // to go on.
      return scrollY
    })
  await measure('1,000 photos down', async () => {
    while ((await scrollOn()) < end) await page.waitForTimeout(50)
  })
  // Gives what the scrolling set off time to settle before the next figure.
  await page.waitForTimeout(2000)
  await page.locator('.qviconjia').filter({ visible: true }).click()
  await tap(page, '拼图')
  await tap(page, '长图')
  const middle = { x: 195, y: 400 }
  await measure('ticking one', () => page.touchscreen.tap(middle.x, middle.y))
  await tap(page, '取消')
  // The same point as before, but the choosing has been cancelled, so the tap now opens the photo
  // for leafing.
  await page.touchscreen.tap(middle.x, middle.y)
  await measure('leafing through 20', async () => {
    for (let count = 0; count < 20; count++) {
      // A swipe from right to left, on to the next photo; half a second lets it come to rest.
      await drag(page, { x: 330, y: 400 }, { x: 60, y: 400 })
      await page.waitForTimeout(500)
    }
  })
  // From a counter such as `1020/10000` this keeps `1020`, which shows how far the swipes really
  // got.
  tell(
    'ends at photo',
    (
      await seen(page, /^\d+\/10000$/)
        .last()
        .innerText()
    ).split('/')[0],
  )
})

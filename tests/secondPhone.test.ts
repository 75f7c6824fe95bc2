import type { Page } from '@playwright/test'
import { expect, seen, tap, test } from './phone'

test.use({ world: 'demo' })

for (const [record, path, button] of [
  ['a course', 'association/associationEditVideo?circleId=3001&courseId=1001', '保存视频'],
  ['an album', 'album/createAlbum?id=1001', '确定修改'],
  ['a group buy', 'assemble/editAssemble?assembleMetaId=1036', '确认编辑'],
  ['a shop', 'vipSet/shopData', '保存'],
])
  test(`what another phone has changed in ${record} stays when an older form is saved`, async ({
    page,
    context,
    signIn,
  }) => {
    const fields = (phone: Page) => phone.locator('input, textarea').filter({ visible: true })
    async function open(phone: Page) {
      await phone.goto(`/#/pages/${path}`)
      await seen(phone, button).waitFor()
    }
    async function change(phone: Page, place: number, text: string) {
      await fields(phone).nth(place).fill(text)
      await tap(phone, button)
      await expect(phone).not.toHaveURL(new RegExp(path.split('?')[0]))
    }
    await signIn()
    await open(page)
    const other = await context.newPage()
    await open(other)
    await change(other, 1, '7')
    await change(page, 0, '8')
    await open(page)
    await expect(fields(page).nth(0)).toHaveValue('8')
    await expect(fields(page).nth(1)).toHaveValue('7')
  })

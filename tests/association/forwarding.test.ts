/*
 * Sends a message, presses it long and forwards it, first against a refusal and then with success.
 */
import { drag } from '../finger'
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'communities' })

test('a message is forwarded once the backend agrees, and stands in the chat behind', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn()
  await page.goto('/#/pages/association/associationDetail?circleId=3001')
  await page.locator('input').fill('周六见')
  await tap(page, '发送')
  const { x, y } = (await seen(page, '周六见').boundingBox())!
  await expect(page.locator('uni-toast')).toBeHidden()
  // Start and end are the same point, so holding it for 800 ms makes a long press that opens the
  // message's menu.
  await drag(page, { x: x + 5, y: y + 5 }, { x: x + 5, y: y + 5 }, 800)
  await tap(page, '转发')

  const forward = async () => {
    await tap(page, '茶山行')
    await expect(seen(page, '是否转发该群')).toBeVisible()
    await tap(page, '确定')
  }
  await backstage('next', { url: 'circle-service/message/transmitCircleMessage', code: 1, message: '对方已禁言' })
  await forward()
  await expect(seen(page, '对方已禁言')).toBeVisible()
  await forward()
  await expect(seen(page, '转发成功')).toBeVisible()
  // It is forwarded to the community it was written in, so the message and its copy both stand
  // there.
  await expect(seen(page, '周六见')).toHaveCount(2)
})

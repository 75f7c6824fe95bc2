/*
 * Browser tests of the life of a demand in a community, from a guest's first look at a shared link
 * to its deletion by the author. They find things by the visible Chinese text and check the
 * address after each change of page. All of them start in the world `demands`, and where a refusal
 * is needed, `backstage('next', …)` prepares one for the next call to an endpoint.
 */
import { logIn } from '../login/forms'
import { expect, test } from '../phone'

test.use({ world: 'demands' })

const plain = '/#/pages/association/associationNeedsDetail?demandId=1001&ghId=1001'
const rich = '/#/pages/association/associationNeedsDetailPc?demandId=1002&ghId=1001'

test('a guest asks for the rest of a shared demand, logs in and reads on in the same place', async ({ page }) => {
  await page.goto(`${plain}&recommendUserId=1001`)
  await expect(page.getByText('纸有多重？')).toBeVisible()
  // The attachment's name marks the end of the demand. It lies outside the viewport while the text
  // is cut, and tapping it after the login must bring up three pictures with blob addresses.
  const end = page.getByText('说明.pdf')
  await expect(end).not.toBeInViewport()
  await page.getByText('显示更多').click()
  await logIn(page, '13800000002')
  // Other parameters may stand before the id, so the login is free to reorder the query as long as
  // it comes back to demand 1001.
  await expect(page).toHaveURL(/associationNeedsDetail\?.*demandId=1001/)
  await expect(page.getByText('我来说说...')).toBeVisible()
  await expect(page.getByText('显示更多')).toBeHidden()

  await end.click()
  await expect(page.locator('uni-image img[src^=blob]')).toHaveCount(3)
})

test('outsiders see of a rich demand what fits, and are led into the community', async ({ page, signIn }) => {
  await signIn('13800000003')
  await page.goto(rich)
  await expect(page.getByText('加入茶山行浏览更多')).toBeVisible()
  await page.getByText('显示更多').click()
  await expect(page.getByText('加群才能显示全部')).toBeVisible()
  await page.getByText('立即加入').click()
  await expect(page).toHaveURL(/associationInviteJoin\?circleId=3001/)
})

test('a comment leads to its replies, where its author is addressed again after each reply', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn()
  await page.goto(plain)
  await page.getByText('1条回复').click()
  const input = page.locator('textarea').filter({ visible: true })
  const send = page.getByText('评论', { exact: true }).filter({ visible: true }).last()
  await expect(page.getByText('回复@周明远')).toBeVisible()
  // A percent sign that no hex digits follow can't be URI-decoded, and a bare ampersand would
  // split a query, so this text only comes through if it is encoded and decoded equally often.
  await input.fill('100% 再生 & 可回收')
  // The first tap meets this refusal. The second sends without filling the box again, so the text
  // has to survive a failed attempt.
  await backstage('next', { url: 'circle-service/demand/addDemandComment', code: 1, message: '说得太快了' })
  await send.click()
  await expect(page.getByText('说得太快了')).toBeVisible()
  await send.click()
  await expect(page.getByText('回复周明远100% 再生 & 可回收')).toBeVisible()
  await expect(page.getByText('回复@周明远')).toBeVisible()
})

test('the author publishes a demand, sees it in the community, and manages it on its own page', async ({
  page,
  signIn,
}) => {
  await signIn()
  await page.goto('/#/pages/association/associationDetail?circleId=3001')
  await page.getByText(/^圈子/).click()
  await page.getByText('发布', { exact: true }).click()
  await expect(page.getByText('关联商品')).toBeVisible()
  // The exact text also stands elsewhere on the page, so the last match is taken.
  const publish = page.getByText('发布需求', { exact: true }).last()
  // Nothing is filled in yet, so this tap has to end in the complaint about the title.
  await publish.click()
  await expect(page.getByText('请填写标题')).toBeVisible()
  await page.locator('input').filter({ visible: true }).fill('找灯光')
  await page.locator('textarea').filter({ visible: true }).fill('色温 2700K & 100% 无频闪')
  await publish.click()
  await expect(page.getByText('需求发布成功', { exact: true })).toBeVisible()

  await page.getByText('色温 2700K & 100% 无频闪').filter({ visible: true }).click()
  await expect(page).toHaveURL(/associationNeedsDetail/)
  const manage = page.getByText('管理', { exact: true }).filter({ visible: true })
  const confirm = page.getByText('确定', { exact: true })
  // Both ways say the same.
  for (const isOnTop of [true, false]) {
    await manage.click()
    // In the second round the mark on the page reads 置顶 too, so the last match is the one to tap.
    await page.getByText('置顶', { exact: true }).filter({ visible: true }).last().click()
    await confirm.click()
    await expect(page.getByText('置顶成功', { exact: true })).toBeVisible()
    // The match is exact, so the message 置顶成功 doesn't count; only the mark does, once the menu has
    // closed.
    await expect(page.getByText('置顶', { exact: true }).filter({ visible: true })).toHaveCount(isOnTop ? 1 : 0)
  }
  await manage.click()
  await page.getByText('删除', { exact: true }).filter({ visible: true }).click()
  await confirm.click()
  await expect(page).toHaveURL(/associationDetail/)
  await expect(page.getByText('色温 2700K & 100% 无频闪')).toBeHidden()
})

test('a demand that is deleted from its card is no longer counted', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/association/associationDetail?circleId=3001')
  // The number on the tab counts the demands: deleting one of two has to turn it into 圈子(1)
  // without loading the page again.
  await page.getByText('圈子(2)').click()
  await page.getByText('管理', { exact: true }).first().click()
  await page.getByText('删除', { exact: true }).filter({ visible: true }).click()
  await page.getByText('确定', { exact: true }).click()
  await expect(page.getByText('圈子(1)')).toBeVisible()
})

/*
 * Covers the people around an album: photographers and retouchers whom the owner adds, and a guest
 * who writes to a photographer. Where two accounts are needed, the second gets a browser context
 * of its own; refused requests are staged just before the tap that sends them.
 */
import { expect, fill, seen, tap, test } from '../phone'

test.use({ world: 'album' })

test('a friend is found by phone number, has the album among the own ones, and can be taken out again', async ({
  page,
  signIn,
  browser,
  address,
}) => {
  await signIn('13800000001')
  await page.goto('#/pages/album/configList?id=1001&retouchingMode=0')
  await tap(page, '添加摄影师')
  await fill(page, '请输入手机号', '13800000002')
  await tap(page, '搜索')
  await expect(seen(page, '周明远')).toBeVisible()
  // Whoever was found stays when the next search fails.
  await fill(page, '请输入手机号', '13899999999')
  await tap(page, '搜索')
  await expect(page.getByText('没有找到该用户')).toBeVisible()
  await tap(page, '选择')
  await expect(seen(page, '移除')).toBeVisible()

  // A context has its own storage, so the friend's sign-in doesn't replace the owner's.
  const phone = await browser.newContext({ baseURL: address })
  await signIn('13800000002', phone)
  const friend = await phone.newPage()
  await friend.goto('#/')
  await tap(friend, '相册')
  await expect(seen(friend, '春日茶会')).toBeVisible()
  await phone.close()

  await tap(page, '移除')
  await expect(seen(page, '周明远')).toBeHidden()
})

test('a refused retouching mode goes back, and with it the retouchers', async ({ page, signIn, backstage }) => {
  await signIn('13800000001')
  await page.goto('#/pages/album/configList?id=1001&retouchingMode=0')
  await tap(page, '修图师配置')
  await backstage('next', { url: 'album-service/album/editRetouchingMode', code: 1, message: '暂时不能切换' })
  await tap(page, '开启修图模式')
  await expect(page.getByText('暂时不能切换')).toBeVisible()
  // The switch was refused, so the part that belongs to the mode must vanish again. The same tap
  // then succeeds, as only one answer was staged.
  await expect(seen(page, '添加修图师')).toBeHidden()
  await tap(page, '开启修图模式')
  await expect(seen(page, '添加修图师')).toBeVisible()
})

test('a guest who asks a photographer signs in, is back at the same profile, and pays once', async ({
  page,
  signIn,
}) => {
  const profile = '#/pages/album/photographerRecommend?cameramanUserId=1002'
  await page.goto(profile)
  await tap(page, '联系他')
  await expect(page.getByText('请先登录！')).toBeVisible()
  // The address of the profile travels along, with its parameter, so that signing in can lead back
  // to it.
  await expect(page).toHaveURL(/login\?redirectTo=.*cameramanUserId/)

  await signIn('13800000001')
  // A document of its own: the login page doesn't come between.
  await page.goto(`/?again${profile}`)
  let asked = 0
  // Adds 1 for a matching address and 0 for others, as Number turns the boolean into a count.
  page.on('request', (request) => void (asked += Number(request.url().endsWith('isContactCameramanUser'))))
  // Two quick taps must lead to a single request, and going back once must reach the profile
  // again.
  await seen(page, '联系他').dblclick()
  await expect(page).toHaveURL(/messageRoom\?userId=1002/)
  expect(asked).toBe(1)
  await page.goBack()
  await expect(seen(page, '联系他')).toBeVisible()
})

import type { Page } from '@playwright/test'
import { expect, field, test, tryout } from '../phone'
import { logIn, register } from './forms'

/** A page that somebody was sent to, with a query that is easily torn up on the way. */
const query = { try: 'login', circleId: '99', name: '茶 & 100%=a/b+?' }
const invitation = `${tryout('login').split('?')[0]}?${new URLSearchParams(query)}`
const isBack = (page: Page) =>
  expect
    .poll(() => {
      const [, path, values] = /#(.*?)\?(.*)/.exec(page.url())!
      return [path, Object.fromEntries(new URLSearchParams(values))]
    })
    .toEqual(['/tryouts/page', query])

test('whoever registers on the way and makes a first card comes back to where it was asked for', async ({
  page,
  backstage,
}) => {
  await page.goto(`/${invitation}`)
  await page.getByText('加入社群').click()
  await expect(page.getByText('你还未登录，请先登录')).toBeVisible()
  await register(page, backstage, '13900000001')
  await isBack(page)
  await expect(page.getByText('小满')).toBeVisible()
})

test('a login that has ended is told of, and the next one comes back', async ({ page, signIn, backstage }) => {
  await signIn()
  await page.goto(`/${invitation}`)
  await backstage('next', {
    url: 'user-service/integral/getIntegralInfo',
    code: 1005,
    message: '登录已过期，请重新登录',
  })
  await page.getByText('我的积分').click()
  await expect(page.getByText('登录已过期，请重新登录')).toBeVisible()
  await logIn(page, '13800000002')
  await isBack(page)
  await expect(page.getByText('周明远')).toBeVisible()
})

test('what somebody was about to write when their login ended is still there after the next one', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn()
  await page.goto('/#/pages/message/messageRoom?userId=1002')
  const text = field(page, '请输入内容')
  await text.fill('在吗？')
  await backstage('next', { url: 'push-service/im/getTencentImUserSig', code: 1005, message: '登录已过期，请重新登录' })
  await backstage('chatCut')
  await logIn(page, '13800000001')
  await expect(text).toHaveValue('在吗？')
})

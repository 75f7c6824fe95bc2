/*
 * Plays through the comments of a journal post in the browser: writing one, being refused,
 * answering, deleting, and arriving without a login. The two signed-in tests share one refusal,
 * which they queue through `backstage` just before a send, so that the same text is sent twice and
 * only the second try gets through. What is checked is what the phone shows: the text left in the
 * input, the name being answered, and the counts.
 */
import { expect, test } from '../phone'

test.use({ world: 'journal' })

const refused = { url: 'user-service/journal/addUserJournalComment', code: 1, message: '说得太快了' }

test('a post is talked about: a refused text stays, each choice of whom to answer opens the input', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn('13800000002')
  await page.goto('/#/pages/journal/journalDetail?journalId=1001&seeUserId=1001')
  const input = page.locator('textarea')
  const send = page.getByText('评论', { exact: true }).last()

  await input.fill('留两盒 100%')
  // Queued before the tap, and spent by one call: the second tap sends the same text and is let
  // through.
  await backstage('next', refused)
  await send.click()
  await expect(page.getByText('说得太快了')).toBeVisible()
  await expect(input).toHaveValue('留两盒 100%')
  await send.click()
  await expect(page.getByText('评论（2）')).toBeVisible()
  await expect(input).toHaveValue('')

  // Each row pairs a text to tap with the name the input must then address. The second row is the
  // comment sent just above, so a fresh comment can be answered without loading the page again.
  for (const [text, name] of [
    ['下午开门吗？', '陈小满'],
    ['留两盒 100%', '周明远'],
    ['两点开门。', '林晓岚'],
  ]) {
    await page.getByText(text).click()
    await expect(page.getByText(`回复@${name}`)).toBeVisible()
    await expect(input).toBeFocused()
  }
  await input.fill('帮我也留个位置')
  await send.click()
  await expect(page.getByText('共4条回复>>')).toBeVisible()

  await page.getByText('删除').click()
  await page.getByText('确定').click()
  // Two less one: the answer sent above counts among the 共4条回复 and not in this heading.
  await expect(page.getByText('评论（1）')).toBeVisible()
  await expect(page.getByText('留两盒')).toBeHidden()
})

test('who answers an answer addresses the person that it was for', async ({ page, signIn, backstage }) => {
  // Only the first replies need to bring the comment itself along.
  await page.route('**/getUserJournalCommentReplie', async (route) => {
    const { data, ...answer } = await (await route.fetch()).json()
    const isFirst = route.request().postDataJSON().toPage === 1
    // For page 1 the last spread adds nothing and the comment stays. For page 2 it puts null over
    // it, so the app has to keep the comment that it got with the first page.
    const json = { ...answer, totalCount: null, data: { ...data, ...(!isFirst && { userJournalComment: null }) } }
    await route.fulfill({ json })
  })
  await signIn('13800000002')
  await page.goto('/#/pages/journal/commentDetail?journalId=1001&seeUserId=1003&journalCommentId=1001')
  const input = page.locator('textarea')
  const send = page.getByText('评论', { exact: true }).last()
  await page.getByText('等你。').click()
  await expect(page.getByText('回复@林晓岚')).toBeVisible()
  // A second tap replaces the first choice. Here the text leads to 陈小满, whom it was for, whereas
  // on the post's own page the same text leads to 林晓岚.
  await page.getByText('两点开门。').click()
  await expect(page.getByText('回复@陈小满')).toBeVisible()
  await input.fill('我也去')
  await backstage('next', refused)
  await send.click()
  await expect(page.getByText('说得太快了')).toBeVisible()
  await expect(input).toHaveValue('我也去')
  await send.click()
  await expect(page.getByText('评论成功')).toBeVisible()
  await expect(page.getByText('回复陈小满我也去')).toBeVisible()
})

test('a shared post opens without a login, which comes before the first word', async ({ page }) => {
  await page.goto('/#/pages/journal/journalDetail?journalId=1001&seeUserId=1001&recommendUserId=1001')
  await expect(page.getByText('今天的第一锅茶出来了。')).toBeVisible()
  await expect(page.getByText('两点开门。')).toBeVisible()
  // A guest may type freely; only sending leads to the login.
  await page.locator('textarea').fill('我也去')
  await page.getByText('评论', { exact: true }).last().click()
  await expect(page).toHaveURL(/pages\/login/)
})

/*
 * Runs `useJournalActions` on a real `useList` with two journals, replacing only the transport and
 * the `uni` calls. One test lets the backend agree and the other lets it refuse; both compare the
 * rows and the toasts afterwards.
 */
import { expect, test, vi } from 'vitest'
import type { Journal } from '@/api/records/journal'
import { sendThrough } from '@/api/service'
import { useJournalActions } from './useJournalActions'
import { useList } from '@/composables/useList'

const toasts: string[] = []
const showModal = vi.fn(async () => ({ confirm: true }))
vi.stubGlobal('getCurrentPages', () => [])
vi.stubGlobal('uni', {
  showLoading() {},
  hideLoading() {},
  showToast: ({ title }: { title: string }) => toasts.push(title),
  showModal,
})

/**
 * Loads the rows before handing the list over, since likes and deletions find their journal in
 * `list.rows` by id.
 */
async function journals() {
  const data = [
    { id: 7, isPraise: 0, praiseNum: 3 },
    { id: 8, isPraise: 1, praiseNum: 1 },
  ] as Journal[]
  const list = useList(async () => ({ code: 0, message: '', data }))
  await list.refresh()
  return { list, ...useJournalActions(list) }
}

test('likes and deletions show once the backend has agreed', async () => {
  const sent: unknown[] = []
  sendThrough(async ({ data }) => {
    sent.push(data)
    return { code: 0, message: '', data: null }
  })
  const { list, likeJournal, deleteJournal } = await journals()
  await likeJournal(7)
  await likeJournal(8)
  // Journal 7 goes from 3 likes to 4, and journal 8, already liked, from 1 to 0.
  expect(list.rows).toMatchObject([
    { isPraise: 1, praiseNum: 4 },
    { isPraise: 0, praiseNum: 0 },
  ])
  // Only the next question is answered with no, so deleting 8 sends nothing and deleting 7 goes
  // through.
  showModal.mockResolvedValueOnce({ confirm: false })
  await deleteJournal(8)
  await deleteJournal(7)
  expect(list.rows.map(({ id }) => id)).toEqual([8])
  // `type` is the state before the tap: 0 gives a like, 1 takes it back.
  expect(sent).toEqual([{ journalId: 7, type: 0 }, { journalId: 8, type: 1 }, { journalId: 7 }])
  expect(toasts).toEqual(['删除成功'])
})

test('a refused like or deletion changes nothing and says why', async () => {
  // The array is shared by both tests and still holds the first one's toast.
  toasts.length = 0
  sendThrough(async () => ({ code: 1, message: '日志已锁定', data: null }))
  const { list, likeJournal, deleteJournal } = await journals()
  await likeJournal(7)
  await deleteJournal(7)
  expect(list.rows[0]).toMatchObject({ id: 7, isPraise: 0, praiseNum: 3 })
  expect(toasts).toEqual(['日志已锁定', '日志已锁定'])
})

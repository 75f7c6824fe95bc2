/*
 * Turns a journal's id, which is all that the returned functions take, into its row in the list.
 * Likes go through `useMark`, deletions through a confirmation and a request.
 */
import { accepted } from '@/api/accepted'
import type { Journal } from '@/api/records/journal'
import { delJournal, editPraiseUserJournal } from '@/api/user-service'
import { useAction } from '@/composables/useAction'
import type { List } from '@/composables/useList'
import { useMark } from '@/composables/useMark'
import { isConfirmed, showTipsModel, withLoading } from '@/lib/tips'

/** What the likes and deletions of a `JournalCard` do to the list that it draws. */
export function useJournalActions(list: Pick<List<Journal>, 'rows' | 'change' | 'remove'>) {
  const find = (id: number) => list.rows.find((journal) => journal.id === id)

  const like = useMark(
    list,
    ({ id }, type) => withLoading(editPraiseUserJournal({ journalId: id, type })),
    'isPraise',
    'praiseNum',
  )

  const remove = useAction(async (id: number) => {
    if (!(await isConfirmed('是否删除日志'))) return
    // A refusal throws here, so the row stays and no success is shown.
    await withLoading(accepted(delJournal({ journalId: id })))
    // Looked up only after the wait, because the rows may have changed meanwhile; a journal no
    // longer listed needs no removal.
    const journal = find(id)
    if (journal) list.remove(journal)
    showTipsModel('删除成功')
  })

  return {
    likeJournal: async (id: number) => {
      const journal = find(id)
      if (journal) await like.run(journal)
    },
    deleteJournal: remove.run,
  }
}

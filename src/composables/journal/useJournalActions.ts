import { accepted } from '@/api/accepted'
import type { Journal } from '@/api/records/journal'
import type { Switch } from '@/api/records/user'
import { delJournal, editPraiseUserJournal } from '@/api/user-service'
import { isConfirmed, withLoading } from '@/lib/tips'
import { useAction } from '@/composables/useAction'
import type { List } from '@/composables/useList'

/** What the likes and deletions of a `JournalCard` do to the list that it draws. */
export function useJournalActions(list: Pick<List<Journal>, 'rows' | 'change' | 'remove'>) {
  const find = (id: number) => list.rows.find((journal) => journal.id === id)

  const like = useAction(async (id: number, isPraise: Switch) => {
    await withLoading(accepted(editPraiseUserJournal({ journalId: id, type: isPraise })))
    const journal = find(id)
    // A list that was loaded again meanwhile knows about the like already.
    if (journal?.isPraise !== isPraise) return
    list.change(
      journal,
      isPraise ? { isPraise: 0, praiseNum: journal.praiseNum - 1 } : { isPraise: 1, praiseNum: journal.praiseNum + 1 },
    )
  })

  const remove = useAction(async (id: number) => {
    if (!(await isConfirmed('是否删除日志'))) return
    await withLoading(accepted(delJournal({ journalId: id })))
    const journal = find(id)
    if (journal) list.remove(journal)
    uni.showToast({ title: '删除成功', icon: 'none' })
  })

  return { likeJournal: like.run, deleteJournal: remove.run }
}

import { reactive, ref } from 'vue'
import { accepted } from '@/api/accepted'
import type { Id } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { useAction } from '@/composables/useAction'
import type { List } from '@/composables/useList'
import { signInFirst } from '@/lib/account/signInFirst'
import { isConfirmed, showTipsModel, withLoading } from '@/lib/tips'

/** What the next text answers; nothing in it: it is a comment of its own. */
export interface Answered {
  commentId?: Id
  /** The person addressed. */
  userId?: Id
  name?: string
}

interface Options<Row> {
  write(content: string, answered: Answered): Promise<ApiResponse<unknown>>
  remove(row: Row): Promise<ApiResponse<unknown>>
  /** What a text answers for which nothing was chosen. */
  answered?: Answered
  /** Whoever was addressed is so in the next text, too. */
  keepsTarget?: boolean
}

/**
 * What people write into a list of comments or replies, and take back. `CommentRow` draws a row of it, `CommentBar` is
 * where they write; likes are a `useMark`.
 */
export function useComments<Row extends object>(
  list: List<Row>,
  { write, remove, answered = {}, keepsTarget }: Options<Row>,
) {
  const text = ref('')
  const target = ref(answered)
  /** Counts how often the input was asked for. */
  const calls = ref(0)

  const send = useAction(async () => {
    if (signInFirst()) return
    await withLoading(accepted(write(text.value, target.value)))
    text.value = ''
    if (!keepsTarget) target.value = answered
    showTipsModel('评论成功')
    list.refresh()
  })

  const removal = useAction(async (row: Row) => {
    if (!(await isConfirmed('是否删除评论'))) return
    await withLoading(accepted(remove(row)))
    list.remove(row)
    showTipsModel('删除成功')
  })

  return reactive({
    text,
    target,
    calls,
    send: send.run,
    remove: removal.run,
    answer(chosen: Answered) {
      target.value = chosen
      calls.value++
    },
  })
}

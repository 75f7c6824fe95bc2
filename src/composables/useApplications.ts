import type { Id } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { isConfirmed } from '@/lib/tips'
import { useAction } from './useAction'
import { useChoice } from './useChoice'
import { useList } from './useList'

/**
 * People who want to get in: those who wait for an answer, each alone or several ticked together, and those who have had
 * one. `decide` sends it, 0 for yes and 1 for no, to the keys that it gets joined by ",".
 */
export function useApplications<Row extends object>(
  load: (toPage: number, which: 0 | 1) => Promise<ApiResponse<Row[] | null>>,
  decide: (type: 0 | 1, keys: string) => Promise<unknown>,
  keyOf: (row: Row) => Id,
) {
  const listOf = (which: 0 | 1) => useList<Row>((toPage) => load(toPage, which), { key: keyOf })
  const waiting = listOf(0)
  const answered = listOf(1)
  const choice = useChoice(waiting, keyOf)

  async function examine(type: 0 | 1, keys: Id[]) {
    try {
      await decide(type, keys.join(','))
      waiting.rows.filter((row) => keys.includes(keyOf(row))).forEach(waiting.remove)
    } finally {
      waiting.refresh()
      if (answered.state !== 'new') answered.refresh()
    }
  }

  const answer = useAction(async (row: Row, type: 0 | 1) => {
    await examine(type, [keyOf(row)])
    if (choice.has(row)) choice.flip(row)
  })

  const answerChosen = useAction(async (type: 0 | 1) => {
    if (!(await isConfirmed(type === 0 ? '是否全部同意' : '是否全部拒绝'))) return
    await examine(type, choice.keys)
    choice.clear()
  })

  return { waiting, answered, choice, answer: answer.run, answerChosen: answerChosen.run }
}

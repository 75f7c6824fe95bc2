import { accepted } from '@/api/accepted'
import type { TakeBack } from '@/api/records/common'
import type { Switch } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { useAction } from './useAction'

type Named<Row, Value> = { [Key in keyof Row]-?: Row[Key] extends Value ? Key : never }[keyof Row]

/**
 * Likes or collects a record, or takes it back: `run(record)`. Once the backend has agreed, the record's `mark` and
 * `count` follow, in the list or the `useRecord` that holds it.
 */
export const useMark = <Row extends object>(
  holder: { change(row: Row, change: Partial<Row>): void },
  send: (row: Row, type: TakeBack) => Promise<ApiResponse<unknown>>,
  mark: Named<Row, Switch>,
  count?: Named<Row, number>,
) =>
  useAction(async (row: Row) => {
    const isMarked = Boolean(row[mark])
    await accepted(send(row, isMarked ? 1 : 0))
    const change: Partial<Record<keyof Row, number>> = { [mark]: isMarked ? 0 : 1 } as never
    if (count) change[count] = Number(row[count]) + (isMarked ? -1 : 1)
    holder.change(row, change as Partial<Row>)
  })

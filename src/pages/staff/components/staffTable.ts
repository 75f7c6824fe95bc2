import { computed, reactive, type Ref } from 'vue'
import type { StaffRow } from '@/api/records/shop'
import type { Id } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import type { StaffSort, StaffTable } from '@/api/shop-service'
import { picture } from '@/app/config'
import { useList } from '@/composables/useList'
import { staffShopId } from '../staffShop'

interface Column<Name, Row> {
  title: string
  /** The field that sorts by it. */
  sort: Name
  cell(row: Row): string
}

/** The arrows of a column that isn't sorted, sorted the one way, and the other. */
const arrows = ['defult', 'down', 'up']

/** A table of the shop's staff, page by page: searched by name, or else sorted by its columns. */
export function useStaffTable<Name extends string, Row extends StaffRow>(
  load: (fields: StaffTable<Name>) => Promise<ApiResponse<Row[]>>,
  /** The name that is searched for, and the manager whose team is shown alone. */
  narrowed: { key: Ref<string>; objUserId: Ref<Id | undefined> },
  columns: Column<Name, Row>[],
  /** What a clerk is called here, and which way the arrows point. */
  { clerk = '员工', signs = arrows } = {},
) {
  const sorts = reactive(Object.fromEntries(columns.map(({ sort }) => [sort, -1]))) as Record<Name, StaffSort>
  const list = useList<Row>(
    (toPage) => {
      const { key, objUserId } = narrowed
      const order = key.value ? { key: key.value } : { ...sorts }
      return load({ shopId: staffShopId(), toPage, objUserId: objUserId.value || undefined, ...order })
    },
    { key: (row) => row.userId },
  )
  return reactive({
    list,
    heads: computed(() =>
      columns.map(({ title, sort }) => ({ title, arrow: picture(`start/${signs[sorts[sort] + 1]}.png`) })),
    ),
    lines: computed(() =>
      list.rows.map((row) => ({
        userId: row.userId,
        name: row.userName,
        rank: row.level ? '店长' : clerk,
        cells: columns.map(({ cell }) => cell(row as Row)),
      })),
    ),
    /** A tap on a column's head: unsorted, the one way, the other, unsorted again. */
    turn(place: number) {
      const { sort } = columns[place]
      sorts[sort] = ([0, 1, -1] as const)[sorts[sort] + 1]
      list.restart()
    },
  })
}

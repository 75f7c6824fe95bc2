import { computed, reactive, shallowRef } from 'vue'
import type { Id } from '@/api/records/user'

export type Choice<Row = never> = ReturnType<typeof useChoice<Row>>

/**
 * What the user chooses from a list: the rows that are ticked, or a single one. It lasts while the list is searched
 * and loaded again; `clear` ends it. Rows that come later aren't ticked, and those that `mayChoose` shuts out can't be.
 */
export function useChoice<Row>(
  list: { rows: Row[] },
  keyOf: (row: Row) => Id,
  { mayChoose = () => true, isSingle = false }: { mayChoose?: (row: Row) => boolean; isSingle?: boolean } = {},
) {
  const keys = shallowRef<Id[]>([])
  const open = computed(() => list.rows.filter(mayChoose).map(keyOf))
  const hasAll = computed(() => open.value.length > 0 && open.value.every((key) => keys.value.includes(key)))

  return reactive({
    /** In the order in which they were ticked. */
    keys,
    /** The ticked rows that the list has now, in its order. */
    rows: computed(() => list.rows.filter((row) => keys.value.includes(keyOf(row)))),
    hasAll,
    keyOf,
    has: (row: Row) => keys.value.includes(keyOf(row)),
    mayChoose,
    flip(row: Row) {
      const key = keyOf(row)
      if (keys.value.includes(key)) keys.value = isSingle ? [] : keys.value.filter((other) => other !== key)
      else if (mayChoose(row)) keys.value = isSingle ? [key] : [...keys.value, key]
    },
    /** Ticks all that is loaded, or nothing. */
    flipAll: () => (keys.value = hasAll.value ? [] : open.value),
    clear: () => (keys.value = []),
  })
}

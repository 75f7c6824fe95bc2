import { computed, reactive, ref, type Ref } from 'vue'
import { Refused } from '@/api/accepted'
import type { ApiResponse } from '@/api/service'
import { reasonFor } from '@/lib/tips'

export type List<Row extends object = object> = ReturnType<typeof useList<Row>>

const idOf = (row: object) => (row as { id?: unknown }).id

/**
 * A list that is loaded page by page. `refresh` starts it, or starts it over; `more` goes on where it stands.
 * One request is out at a time, and the answer to a load that a newer refresh has overtaken is dropped.
 */
export function useList<Row extends object>(load: (toPage: number) => Promise<ApiResponse<Row[] | null>>) {
  const rows = ref([]) as Ref<Row[]>
  const state = ref<'idle' | 'loading' | 'failed' | 'ended'>('idle')
  const failure = ref('')
  let page = 0
  let latest = 0
  /** A removed row lets those behind it move up, so that the next page's first row now ends this one. */
  let hasGap = false
  let retry = () => fetch(1, true)

  async function fetch(toPage: number, replacesAll = false) {
    const turn = ++latest
    state.value = 'loading'
    try {
      const { code, message, data, totalCount = Infinity } = await load(toPage)
      if (turn !== latest) return
      if (code !== 0) throw new Refused(message, code)
      const loaded = data ?? []
      rows.value = replacesAll ? loaded : [...rows.value, ...loaded.filter(isNew)]
      page = toPage
      hasGap = false
      state.value = loaded.length === 0 || rows.value.length >= totalCount ? 'ended' : 'idle'
    } catch (reason) {
      if (turn !== latest) return
      failure.value = reasonFor(reason)
      retry = () => fetch(toPage, replacesAll)
      state.value = 'failed'
    }
  }

  const isNew = (row: Row) => idOf(row) === undefined || !rows.value.some((known) => idOf(known) === idOf(row))

  async function more() {
    if (state.value !== 'idle' || page === 0) return
    if (hasGap) await fetch(page)
    if (state.value === 'idle') await fetch(page + 1)
  }

  return reactive({
    rows,
    state,
    /** Why the last load failed, for the user. */
    failure,
    isEmpty: computed(() => state.value === 'ended' && rows.value.length === 0),
    refresh: () => fetch(1, true),
    more,
    /** Loads again what failed. */
    retry: () => retry(),
    remove(row: Row) {
      rows.value = rows.value.filter((other) => other !== row)
      hasGap = true
      if (rows.value.length === 0) more()
    },
    /** Puts a changed copy in the row's place: on a phone, cards are drawn anew only for another record. */
    change(row: Row, change: Partial<Row>) {
      rows.value = rows.value.map((other) => (other === row ? { ...row, ...change } : other))
    },
  })
}

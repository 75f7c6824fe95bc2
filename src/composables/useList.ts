import { computed, reactive, ref, type Ref } from 'vue'
import { Refused } from '@/api/accepted'
import type { ApiResponse } from '@/api/service'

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

  async function fetch(toPage: number) {
    const turn = ++latest
    state.value = 'loading'
    try {
      const { code, message, data, totalCount = Infinity } = await load(toPage)
      if (turn !== latest) return
      if (code !== 0) throw new Refused(message, code)
      const added = data ?? []
      rows.value = toPage === 1 ? added : [...rows.value, ...added]
      page = toPage
      state.value = added.length === 0 || rows.value.length >= totalCount ? 'ended' : 'idle'
    } catch (reason) {
      if (turn !== latest) return
      failure.value = (reason as { message: string }).message
      state.value = 'failed'
    }
  }

  return reactive({
    rows,
    state,
    /** Why the last load failed, for the user. */
    failure,
    isEmpty: computed(() => state.value === 'ended' && rows.value.length === 0),
    refresh: () => fetch(1),
    async more() {
      if (state.value === 'idle' && page > 0) await fetch(page + 1)
    },
    /** Loads again what failed. */
    retry: () => fetch(page + 1),
    remove(row: Row) {
      rows.value = rows.value.filter((other) => other !== row)
    },
    /** Changes a row in place. */
    change(row: Row, change: Partial<Row>) {
      Object.assign(row, change)
    },
  })
}

import { computed, reactive, ref, type Ref } from 'vue'
import { Refused } from '@/api/accepted'
import type { Id } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { reasonFor } from '@/lib/tips'

export type List<Row extends object = object> = ReturnType<typeof createList<Row>>

type Load<Row> = (toPage: number) => Promise<ApiResponse<Row[] | null>>

interface Options<Row> {
  /** What tells rows apart: the name of a field, or a text made of several. */
  key: { [Name in keyof Row]: Row[Name] extends Id ? Name : never }[keyof Row] | ((row: Row) => Id)
  /** Whether the backend's total counts a row: it leaves out adverts. */
  counts?: (row: Row) => boolean
}

/**
 * A list that is loaded page by page. `refresh` starts it, or starts it over; `more` goes on where it stands.
 * One request is out at a time, and the answer to a load that a newer refresh has overtaken is dropped.
 * Only rows with an `id` need no other key.
 */
export function useList<Row extends { id: Id }>(load: Load<Row>, options?: Partial<Options<Row>>): List<Row>
export function useList<Row extends object>(load: Load<Row>, options: Options<Row>): List<Row>
export function useList<Row extends object>(load: Load<Row>, options?: Partial<Options<Row>>) {
  return createList(load, options)
}

function createList<Row extends object>(load: Load<Row>, options: Partial<Options<Row>> = {}) {
  const { key = 'id' as keyof Row, counts = () => true } = options
  const keyOf = (row: Row) => (typeof key === 'function' ? key(row) : row[key])
  const without = (all: Row[], row: Row) => all.filter((other) => keyOf(other) !== keyOf(row))

  const rows = ref([]) as Ref<Row[]>
  const state = ref<'new' | 'idle' | 'loading' | 'failed' | 'ended'>('new')
  const failure = ref('')
  const total = ref(0)
  let page = 0
  let wantedPage = 0
  let pageSize = 1
  let removed = 0
  let latest = 0
  let retry = refresh
  /** What was done to the rows since the load under way began: its answer doesn't know of it yet. */
  let edits: ((rows: Row[]) => Row[])[] = []

  async function fetch(toPage: number, replacesAll = false) {
    const turn = ++latest
    const before = replacesAll ? [] : rows.value
    edits = []
    state.value = 'loading'
    try {
      const { code, message, data, totalCount = Infinity } = await load(toPage)
      if (turn !== latest) return
      if (code !== 0) throw new Refused(message, code)
      const loaded = data ?? []
      const known = new Set(before.map(keyOf))
      const all = [...before, ...loaded.filter((row) => !known.has(keyOf(row)))]
      rows.value = edits.reduce((edited, edit) => edit(edited), all)
      total.value = Number.isFinite(totalCount) ? totalCount : all.length
      page = toPage
      pageSize = Math.max(pageSize, loaded.length)
      state.value = loaded.length === 0 || all.filter(counts).length >= totalCount ? 'ended' : 'idle'
    } catch (reason) {
      if (turn !== latest) return
      failure.value = reasonFor(reason)
      retry = replacesAll ? refresh : goOn
      state.value = 'failed'
    }
  }

  function refresh() {
    wantedPage = 1
    removed = 0
    return fetch(1, true)
  }

  async function more() {
    if (state.value !== 'idle' || page === 0) return
    wantedPage = page + 1
    // Removed rows let those behind them move up, into pages that are loaded already.
    page = Math.max(0, page - Math.ceil(removed / pageSize))
    removed = 0
    await goOn()
  }

  async function goOn() {
    do await fetch(page + 1)
    while (state.value === 'idle' && page < wantedPage)
  }

  function edit(change: (rows: Row[]) => Row[]) {
    rows.value = change(rows.value)
    edits.push(change)
  }

  return reactive({
    rows,
    state,
    /** How many rows the backend has. */
    total,
    /** Why the last load failed, for the user. */
    failure,
    isEmpty: computed(() => state.value === 'ended' && rows.value.length === 0),
    refresh,
    more,
    /** Loads again what failed. */
    retry: () => retry(),
    /** Puts a row in front, also one that stood elsewhere. */
    add: (row: Row) => edit((all) => [row, ...without(all, row)]),
    remove(row: Row) {
      edit((all) => without(all, row))
      removed++
      if (rows.value.length === 0) more()
    },
    /** Puts a changed copy in the row's place: on a phone, cards are drawn anew only for another record. */
    change: (row: Row, change: Partial<Row>) =>
      edit((all) => all.map((other) => (keyOf(other) === keyOf(row) ? { ...other, ...change } : other))),
  })
}

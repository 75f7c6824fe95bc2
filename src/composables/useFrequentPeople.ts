import { onReachBottom } from '@dcloudio/uni-app'
import { computed, reactive, toRefs } from 'vue'
import type { PersonnelUser } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { useList, type List } from './useList'

/** A page's list of people who have often helped, without those who do already. */
export function useFrequentPeople(
  load: (toPage: number) => Promise<ApiResponse<PersonnelUser[]>>,
  chosen: () => Id[],
): List<PersonnelUser> {
  const everybody = useList(load, { key: 'userId' })
  const rows = computed(() => {
    const known = new Set(chosen().map(String))
    return everybody.rows.filter(({ userId }) => !known.has(String(userId)))
  })
  onReachBottom(everybody.more)
  return reactive({
    ...toRefs(everybody),
    rows,
    isEmpty: computed(() => everybody.state === 'ended' && !rows.value.length),
  })
}

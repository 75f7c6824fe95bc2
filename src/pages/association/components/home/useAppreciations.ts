import type { Ref } from 'vue'
import { getCircleAppreciateList, getCricleAppreciateInfo } from '@/api/circle-service'
import { useRecord } from '@/composables/useRecord'

/** Who has tipped a community's owner. */
export function useAppreciations(circleId: Ref<string>) {
  const summary = useRecord(() => getCricleAppreciateInfo({ circleId: circleId.value }))
  const records = useRecord(() => getCircleAppreciateList({ circleId: circleId.value }))
  const refresh = () => [summary, records].forEach((record) => record.refresh())
  return { summary, records, refresh }
}

import { onShow } from '@dcloudio/uni-app'
import { accepted } from '@/api/accepted'
import { editCircle, getCircleDetails } from '@/api/circle-service'
import type { Circle } from '@/api/records/circle'
import { useCircleId } from '@/composables/association/useCircle'
import { useRecord } from '@/composables/useRecord'
import { changeCircle, keepCircle, lastCircle } from '@/lib/association/lastCircle'

/** The community that the hub shows and changes. */
export function useHub() {
  const circleId = useCircleId()
  let saving: Promise<unknown> = Promise.resolve()

  /** What was asked for before a change doesn't know of it. */
  async function latest(): ReturnType<typeof getCircleDetails> {
    const known = saving
    await known
    const answer = await getCircleDetails({ circleId: circleId.value })
    return known === saving ? answer : latest()
  }

  const circle = useRecord(latest, keepCircle)

  onShow(() => {
    if (!circleId.value) return
    circle.data = lastCircle(circleId.value) ?? circle.data
    circle.refresh()
  })

  async function save(change: Omit<Parameters<typeof editCircle>[0], 'circleId'>, shown: Partial<Circle>) {
    const saved = accepted(editCircle({ circleId: circleId.value, ...change }))
    saving = Promise.allSettled([saving, saved])
    await saved
    changeCircle(circleId.value, shown)
  }

  return { circleId, circle, save }
}

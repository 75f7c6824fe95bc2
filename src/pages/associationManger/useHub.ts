import { onShow } from '@dcloudio/uni-app'
import { accepted } from '@/api/accepted'
import { editCircle, getCircleDetails } from '@/api/circle-service'
import type { Circle } from '@/api/records/circle'
import { useRecord } from '@/composables/useRecord'
import { changeCircle, currentCircle, currentCircleId, enterCircle } from '@/lib/association/currentCircle'

/** The community that the hub shows and changes. */
export function useHub() {
  const circleId = currentCircleId()
  let saving: Promise<unknown> = Promise.resolve()

  /** What was asked for before a change doesn't know of it. */
  async function latest(): ReturnType<typeof getCircleDetails> {
    const known = saving
    await known
    const answer = await getCircleDetails({ circleId })
    return known === saving ? answer : latest()
  }

  const circle = useRecord(latest, (fresh) => changeCircle(circleId, fresh))
  circle.data = currentCircle()

  onShow(() => {
    if (!circle.data) return
    // From here the user may have gone on to another community, whose pages would be opened next.
    if (currentCircleId() === circleId) circle.data = currentCircle()
    else enterCircle(circle.data)
    circle.refresh()
  })

  async function save(change: Omit<Parameters<typeof editCircle>[0], 'circleId'>, shown: Partial<Circle>) {
    const saved = accepted(editCircle({ circleId, ...change }))
    saving = Promise.allSettled([saving, saved])
    await saved
    changeCircle(circleId, shown)
  }

  return { circleId, circle, save }
}

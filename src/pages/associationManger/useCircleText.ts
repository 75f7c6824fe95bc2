import { ref } from 'vue'
import { accepted } from '@/api/accepted'
import { editCircle } from '@/api/circle-service'
import { leave, useAction } from '@/composables/useAction'
import { changeCircle, currentCircle, currentCircleId } from '@/lib/association/currentCircle'
import { withLoading } from '@/lib/tips'

/** What a community says about itself, on the page where that is changed. */
export function useCircleText(field: 'title' | 'circleIntroduce') {
  const circleId = currentCircleId()
  const text = ref(currentCircle()?.[field] ?? '')

  const save = useAction(async () => {
    const change = { [field]: text.value }
    await withLoading(accepted(editCircle({ circleId, ...change })))
    changeCircle(circleId, change)
    await leave('修改成功')
  })
  return { circleId, text, save }
}

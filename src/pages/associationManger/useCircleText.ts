import { reactive, ref } from 'vue'
import { accepted } from '@/api/accepted'
import { editCircle } from '@/api/circle-service'
import { useCircle } from '@/composables/association/useCircle'
import { leave, useAction } from '@/composables/useAction'
import { useKeptForm } from '@/composables/useKeptForm'
import { changeCircle } from '@/lib/association/lastCircle'
import { withLoading } from '@/lib/tips'

/** What a community says about itself, on the page where that is changed. */
export function useCircleText(field: 'title' | 'circleIntroduce') {
  const text = ref('')
  const { circleId, circle } = useCircle((shown) => (text.value = shown[field] ?? ''))
  const form = reactive({ text })
  useKeptForm(() => circle.data && form)

  const save = useAction(async () => {
    const change = { [field]: text.value }
    await withLoading(accepted(editCircle({ circleId: circleId.value, ...change })))
    changeCircle(circleId.value, change)
    await leave('修改成功')
  })
  return { circleId, circle, text, save }
}

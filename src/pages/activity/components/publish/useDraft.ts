import { onShow } from '@dcloudio/uni-app'
import { watch, type Ref } from 'vue'
import { parsed } from '@/lib/outside'
import { storage } from '@/lib/storage'
import { useMe } from '@/store/me'
import { resumed, type PublishForm } from './publishForm'

declare module '@/lib/storage' {
  interface Stored {
    /** By user: the activity that they haven't published yet. */
    [draft: `inputCreateDate${number}`]: string
  }
}

/**
 * What the user has filled in of a new activity: the phone keeps it until it is published. Of two forms that are open,
 * the lower one goes on with what was typed into the upper one.
 */
export function useDraft(form: Ref<PublishForm | undefined>) {
  const key = `inputCreateDate${useMe().id!}` as const
  let isKept = false
  let kept: string | undefined

  function takeUp() {
    if (!isKept || storage.get(key) === kept) return
    kept = storage.get(key)
    form.value = resumed(parsed(kept ?? ''))
  }
  onShow(takeUp)

  function keep() {
    if (isKept) storage.set(key, (kept = JSON.stringify(form.value)))
  }
  watch(form, keep, { deep: true })

  return {
    open() {
      isKept = true
      form.value = resumed(parsed(storage.get(key) ?? ''))
    },
    end() {
      isKept = false
      storage.remove(key)
    },
  }
}

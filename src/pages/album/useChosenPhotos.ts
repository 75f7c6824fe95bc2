import { reactive, ref } from 'vue'
import type { Id } from '@/api/records/user'
import { showTipsModel } from '@/lib/tips'

/** Of long pictures, the "longPoster" closes with the album's title and code. */
export type LongPictureStyle = 'longPicture' | 'longPoster'
export type ChoosingFor = 'delete' | 'move' | LongPictureStyle

/** A phone's canvas isn't high enough for a longer picture. */
const most = { delete: 100, move: 100, longPicture: 9, longPoster: 9 }

/** The photos of a wall that are being ticked, and what for. */
export function useChosenPhotos() {
  const purpose = ref<ChoosingFor>()
  const ids = ref<Id[]>([])

  return reactive({
    purpose,
    /** In the order in which they were ticked. */
    ids,
    begin(next: ChoosingFor) {
      purpose.value = next
      ids.value = []
    },
    clear: () => (ids.value = []),
    end() {
      purpose.value = undefined
      ids.value = []
    },
    toggle({ id }: { id: Id }) {
      const limit = most[purpose.value ?? 'delete']
      if (ids.value.includes(id)) ids.value = ids.value.filter((other) => other !== id)
      else if (ids.value.length >= limit) showTipsModel(`一次最多选择${limit}张图`)
      else ids.value = [...ids.value, id]
    },
  })
}

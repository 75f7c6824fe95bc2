import { computed, reactive, ref, type Ref } from 'vue'
import type { AlbumPhoto } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import { showTipsModel } from '@/lib/tips'

/** Of long pictures, the "longPoster" closes with the album's title and code. */
export type LongPictureStyle = 'longPicture' | 'longPoster'
type ChoosingFor = 'delete' | 'move' | LongPictureStyle

/** A phone's canvas isn't high enough for a longer picture. */
const most = { delete: 100, move: 100, longPicture: 9, longPoster: 9 }

export type ChosenPhotos<Photo extends { id: Id } = { id: Id }> = ReturnType<typeof useChosenPhotos<Photo>>

/** The photos of a wall that are being ticked, and what for. They stay chosen while the wall shows another group. */
export function useChosenPhotos<Photo extends { id: Id } = AlbumPhoto>() {
  const purpose = ref<ChoosingFor>()
  const photos = ref([]) as Ref<Photo[]>
  const isHeld = ref(false)

  return reactive({
    purpose,
    /** In the order in which they were ticked. */
    photos,
    ids: computed(() => photos.value.map(({ id }) => id)),
    /** It began with a finger on a photo: nothing else is to lie over them. */
    isHeld,
    begin(next: ChoosingFor, byHolding = false) {
      purpose.value = next
      photos.value = []
      isHeld.value = byHolding
    },
    clear: () => (photos.value = []),
    end() {
      purpose.value = undefined
      photos.value = []
      isHeld.value = false
    },
    toggle(photo: Photo) {
      const limit = most[purpose.value ?? 'delete']
      const others = photos.value.filter(({ id }) => id !== photo.id)
      if (others.length < photos.value.length) photos.value = others
      else if (others.length >= limit) showTipsModel(`一次最多选择${limit}张图`)
      else photos.value = [...others, photo]
    },
  })
}

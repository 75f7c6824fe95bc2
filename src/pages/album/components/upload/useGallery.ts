/*
 * Reads the phone's gallery page by page and keeps the pictures whose names the album's upload
 * queue knows, or those it doesn't. Each `read` collects into a list of its own and now and then
 * hands a copy to `pictures`, while `state` and `failure` tell how it went. Leaving the page ends
 * the loop.
 */
import { onUnload } from '@dcloudio/uni-app'
import { computed, reactive, ref, shallowRef } from 'vue'
import type { Id } from '@/api/records/user'
import { uploadQueue } from '@/lib/album/uploadQueue'
import { reasonFor } from '@/lib/tips'
import { galleryPage, isGalleryOpen } from '@/platform/gallery'
import type { PictureFile } from '@/platform/types'
import { nameOf } from './galleryPhoto'

const wallPhoto = (picture: PictureFile) => ({ ...picture, id: picture.path, thumb: picture.path, createTime: '' })

/** A wall that grows with each page would be laid out a thousand times. */
const drawnEvery = 300

/** The phone's pictures: those that an album has from here, or the others. `ListFooter` draws its state. */
export function useGallery() {
  // Shallow, so only a new array is noticed, not a push into the old one.
  const pictures = shallowRef<ReturnType<typeof wallPhoto>[]>([])
  const state = ref<'loading' | 'failed' | 'ended'>('loading')
  const failure = ref('')
  let isOpen = true
  onUnload(() => (isOpen = false))
  let retry = async () => {}

  async function read(albumId: Id, isUploaded: boolean) {
    // Set before anything can fail, so that a retry repeats this album and this choice.
    retry = () => read(albumId, isUploaded)
    state.value = 'loading'
    const found: typeof pictures.value = []
    try {
      const known = await uploadQueue(albumId, 1).known()
      const names = new Set(known.map(({ originalName }) => originalName))
      if (!(await isGalleryOpen())) throw { message: '暂时没有权限！' }
      let total = 1
      let drawn = 0
      // A total of 1 only lets the first page be read. With 250 pictures in pages of 100, `read`
      // goes 100, 200, 250, and the loop ends.
      for (let page = 1, read = 0; isOpen && read < total; page++) {
        const next = await galleryPage(page)
        if (!next.pictures.length) break
        total = next.total
        read += next.pictures.length
        found.push(...next.pictures.filter((picture) => names.has(nameOf(picture)) === isUploaded).map(wallPhoto))
        // As `drawn` starts at 0, the first page is shown at once.
        if (Date.now() - drawn < drawnEvery) continue
        pictures.value = [...found]
        // Whoever looks at the first ones can tap and scroll meanwhile.
        await new Promise((done) => setTimeout(done, 10))
        drawn = Date.now()
      }
      state.value = 'ended'
    } catch (reason) {
      failure.value = reasonFor(reason)
      state.value = 'failed'
    }
    // Shows what came after the last drawing, also when a later page has failed.
    pictures.value = found
  }

  return reactive({
    pictures,
    state,
    failure,
    isEmpty: computed(() => state.value === 'ended' && !pictures.value.length),
    // Looks `retry` up at the call, since each `read` replaces it.
    retry: () => retry(),
    read,
  })
}

import { reactive, ref } from 'vue'
import { accepted, Refused } from '@/api/accepted'
import { getPhotoInfo, praisePhoto } from '@/api/album-service'
import type { AlbumPhotoInfo } from '@/api/records/album'
import { useAction } from '@/composables/useAction'
import { viewerOf } from '@/lib/album/passes'
import { uncached, type ShownPhoto } from '@/lib/album/photoUrls'
import { tellFailure } from '@/lib/tips'

interface Details extends Partial<AlbumPhotoInfo> {
  /** The address of the photo in full size, once somebody wants to see it so. */
  original?: string
  /** Whether the photo is there, in full size if that was wanted. */
  picture?: 'shown' | 'failed'
}

/** What is known of each photo that was opened, by its id: late answers find the photo that they are about. */
export function usePhotoDetails(counted: () => void) {
  const details = ref<Record<number, Details>>({})
  const change = (id: number, changes: Details) =>
    (details.value = { ...details.value, [id]: { ...details.value[id], ...changes } })

  async function load({ id, albumId }: ShownPhoto) {
    try {
      const info = await accepted(getPhotoInfo({ id, albumId, ...viewerOf(albumId) }))
      change(id, info)
      if (info.thisAddBrowseNumStatus === 1) counted()
    } catch (failure) {
      // Without a connection, the photo itself is missing, too.
      if (failure instanceof Refused) tellFailure(failure)
    }
  }
  let opening: Promise<void> | undefined
  const open = (photo: ShownPhoto) => (opening = load(photo))

  const like = useAction(async (photo: ShownPhoto) => {
    const { id, albumId } = photo
    // What it tells was true before the like.
    await opening
    try {
      await accepted(praisePhoto({ id, ...viewerOf(albumId) }))
    } catch (failure) {
      // Perhaps the like has arrived, and only the answer hasn't.
      if (!(failure instanceof Refused)) {
        change(id, { praiseNum: undefined })
        open(photo)
      }
      throw failure
    }
    const { praiseStatus, praiseNum } = details.value[id] ?? {}
    if (praiseNum === undefined) await open(photo)
    else if (praiseStatus) change(id, { praiseStatus: 0, praiseNum: praiseNum - 1 })
    else change(id, { praiseStatus: 1, praiseNum: praiseNum + 1 })
  })

  return reactive({
    of: (photo?: ShownPhoto): Details => (photo && details.value[photo.id]) ?? {},
    open,
    like,
    showOriginal: ({ id, url }: ShownPhoto) => change(id, { original: uncached(url), picture: undefined }),
    pictureShown: ({ id }: ShownPhoto) => change(id, { picture: 'shown' }),
    /** In full size it can be tried again. */
    pictureFailed({ id }: ShownPhoto) {
      const { original } = details.value[id] ?? {}
      change(id, original ? { original: undefined } : { picture: 'failed' })
    },
  })
}

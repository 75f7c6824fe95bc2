import { reactive, ref } from 'vue'
import { accepted, quietly } from '@/api/accepted'
import { getPhotoInfo, praisePhoto } from '@/api/album-service'
import type { AlbumPhotoInfo } from '@/api/records/album'
import { useAction } from '@/composables/useAction'
import { viewerOf } from '@/lib/album/passes'
import type { ShownPhoto } from '@/lib/album/photoUrls'

interface Details extends Partial<AlbumPhotoInfo> {
  /** Whether the photo is there in full size. */
  original?: 'loading' | 'shown'
}

/** What is known of each photo that was opened, by its id: late answers find the photo that they are about. */
export function usePhotoDetails(counted: () => void) {
  const details = ref<Record<number, Details>>({})
  const change = (id: number, changes: Details) =>
    (details.value = { ...details.value, [id]: { ...details.value[id], ...changes } })

  async function open({ id, albumId }: ShownPhoto) {
    const info = await quietly(getPhotoInfo({ id, albumId, ...viewerOf(albumId) }))
    if (!info) return
    change(id, info)
    if (info.thisAddBrowseNumStatus === 1) counted()
  }

  const like = useAction(async ({ id, albumId }: ShownPhoto) => {
    await accepted(praisePhoto({ id, ...viewerOf(albumId) }))
    const { praiseStatus, praiseNum = 0 } = details.value[id] ?? {}
    change(
      id,
      praiseStatus ? { praiseStatus: 0, praiseNum: praiseNum - 1 } : { praiseStatus: 1, praiseNum: praiseNum + 1 },
    )
  })

  return reactive({
    of: (photo?: ShownPhoto): Details => (photo && details.value[photo.id]) ?? {},
    open,
    like,
    showOriginal: ({ id }: ShownPhoto) => change(id, { original: 'loading' }),
    originalShown: ({ id }: ShownPhoto) => change(id, { original: 'shown' }),
    originalFailed: ({ id }: ShownPhoto) => change(id, { original: undefined }),
  })
}

import { accepted } from '@/api/accepted'
import { changeOpenStatus, setAlbumCover, topPhoto } from '@/api/album-service'
import { useAction } from '@/composables/useAction'
import type { ShownPhoto } from '@/lib/album/photoUrls'
import { chosenPlace, showTipsModel } from '@/lib/tips'

interface Heard {
  changed(photo: ShownPhoto, change: Partial<ShownPhoto>): void
  coverChosen(photo: ShownPhoto): void
  remove(photo: ShownPhoto): unknown
}

/** What an album's owner can do with a single photo, in a sheet. */
export function usePhotoSettings({ changed, coverChosen, remove }: Heard) {
  return useAction(async (photo: ShownPhoto) => {
    const { albumId, id, isOpen, topStatus } = photo
    const place = await chosenPlace([isOpen ? '公开' : '取消公开', topStatus ? '取消置顶' : '置顶', '删除', '设为封面'])
    if (place === 0) {
      const change = { isOpen: isOpen ? 0 : 1 } as const
      await accepted(changeOpenStatus({ albumId, ids: String(id), ...change }))
      changed(photo, change)
    } else if (place === 1) {
      const change = { topStatus: topStatus ? 0 : 1 } as const
      await accepted(topPhoto({ albumId, id, ...change }))
      changed(photo, change)
    } else if (place === 3) {
      await accepted(setAlbumCover({ albumId, id }))
      coverChosen(photo)
    } else {
      if (place === 2) await remove(photo)
      return
    }
    showTipsModel('设置成功')
  })
}

import { accepted } from '@/api/accepted'
import { delAlbumPhoto } from '@/api/album-service'
import type { Id } from '@/api/records/user'
import { isConfirmed } from '@/lib/tips'

/** Deletes photos of an album once their owner has agreed, and tells whether they are gone. */
export async function removePhotos(albumId: Id, ids: Id[]) {
  if (!(await isConfirmed('确定要删除该相片吗？', '提示', { yes: '删除' }))) return false
  await accepted(delAlbumPhoto({ albumId, ids: ids.join(',') }))
  return true
}

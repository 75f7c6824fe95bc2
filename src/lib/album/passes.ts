import { checkAlbumPassword, type AlbumViewer } from '@/api/album-service'
import type { Id } from '@/api/records/user'
import { useStore } from '@/store'
import { useMe } from '@/store/me'

/** Who looks at this album, with the proof that they know its password: goes along with each call about its photos. */
export const viewerOf = (albumId: Id): AlbumViewer => ({
  seeUserId: useMe().id,
  pass: useStore().albumPasses[albumId],
})

/** Asks whether this is the album's password; the right one opens its photos until login or app end, or the password changes. */
export async function tellPassword(albumId: Id, albumPassword: string) {
  const answer = await checkAlbumPassword({ albumId, albumPassword })
  if (answer.pass) useStore().albumPasses[albumId] = answer.pass
  return answer
}

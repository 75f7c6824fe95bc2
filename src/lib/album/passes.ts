import { checkAlbumPassword, type AlbumViewer } from '@/api/album-service'
import type { Id } from '@/api/records/user'
import { useMe } from '@/store/me'

/** Of the albums whose password was told in this run of the app; guests have no login that could remember it. */
const passes = new Map<number, string>()

/** Who looks at this album, with the proof that they know its password: goes along with each call about its photos. */
export const viewerOf = (albumId: Id): AlbumViewer => ({
  seeUserId: useMe().id,
  pass: passes.get(Number(albumId)),
})

/** Asks whether this is the album's password; the right one opens its photos until the app ends or the password changes. */
export async function tellPassword(albumId: Id, albumPassword: string) {
  const answer = await checkAlbumPassword({ albumId, albumPassword })
  if (answer.pass) passes.set(Number(albumId), answer.pass)
  return answer
}

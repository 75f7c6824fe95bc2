import type { Album } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import { codeText } from '@/lib/sharing/codePicture'
import { sharedPage } from '@/lib/sharing/send'
import { useMe } from '@/store/me'

/** The addresses and codes under which an album leaves the app. They name its owner and whoever passes it on. */
type Shared = Pick<Album, 'id' | 'userId'>

/** Guests pass an album on in its owner's name. */
const sharerOf = (album: Shared) => useMe().id ?? album.userId

/** Readers expect each name, also without a value. */
const values = ({ id, userId }: Shared, recommendId: Id) => `id=${id}&belongId=${userId}&recommendId=${recommendId}`

/** The album's first page on the share site. */
export const launchLink = (album: Shared, recommendId: Id = sharerOf(album)) =>
  sharedPage(`/pages/album/launchPage?${values(album, recommendId)}`)

export const qqLink = (album: Shared) =>
  sharedPage(`/pages/album/launchPage?pageType=29&${values(album, sharerOf(album))}`)

/** The same page by its number, as the mini program takes it. */
export const routePath = (album: Shared) => `/pages/index/index?pageType=29&${values(album, sharerOf(album))}`

/** What goes along with a photo's poster. */
const photoValues = (albumId: Id) => `id=${albumId}&shareId=${useMe().id ?? ''}`
export const photoLink = (albumId: Id) => sharedPage(`/pages/album/albumIndex?${photoValues(albumId)}`)
export const photoPath = (albumId: Id) => `/pages/index/index?pageType=29&${photoValues(albumId)}`

/** Printed codes name the first user as the one who shows them; the launch page knows better. */
export const albumCode = (albumId: Id, belongId: Id = '', recommendId: Id = '') =>
  codeText('index', 29, 1, albumId, belongId, recommendId)

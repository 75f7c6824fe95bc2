import type { Album } from '@/api/records/album'
import type { Shareable } from '@/lib/sharing/shareable'
import { useMe } from '@/store/me'
import { albumCode, routePath } from './albumLinks'
import { albumPoster } from './albumPosters'

/** An album as one of its owner's invitations: its poster goes along as the card's picture, too. */
export function albumShare(album: Album): Shareable {
  const poster = albumPoster(album, albumCode(album.id, album.userId, useMe().id))
  const path = routePath(album)
  return {
    title: album.title,
    coverImage: album.coverImg,
    path,
    h5Path: path,
    // Chats take no large files.
    card: { ...poster, fileType: 'jpg', enlarged: 0.5 },
    poster: { layout: () => poster },
  }
}

import type { AlbumListItem } from '@/api/records/album'
import { table } from '../world'

export interface StoredAlbum extends AlbumListItem {
  /** Set while the album is for those alone who know the password. */
  passwordHash: string
  /** The space that its photos take, in MB. */
  size: number
}

export const albums = table<StoredAlbum>('albums', '该相册已被删除')

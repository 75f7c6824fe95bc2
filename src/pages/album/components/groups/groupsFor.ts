import { accepted } from '@/api/accepted'
import { getAlbumGroup } from '@/api/album-service'
import type { AlbumGroup } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import { tellFailure } from '@/lib/tips'

/** The groups that an album's photos can go into. Without an answer there are none, and the user knows why. */
export const groupsFor = (albumId: Id) =>
  accepted(getAlbumGroup({ albumId })).catch((reason): AlbumGroup[] => {
    tellFailure(reason)
    return []
  })

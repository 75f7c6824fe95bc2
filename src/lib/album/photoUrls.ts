import type { AlbumPhoto } from '@/api/records/album'
import { sized } from '@/lib/media/sized'

/** What a photo's tile and the viewer show; both are far smaller than the photo itself. */
export const photoUrls = ({ url, bizUrl }: Pick<AlbumPhoto, 'url' | 'bizUrl'>, quality: 50 | 85) => ({
  thumb: sized(bizUrl || url, 'thumbnail', url),
  display: sized(url, quality === 50 ? 'screen' : 'fine'),
})

/** The photo itself as it is by now, also where the phone keeps an older copy. */
export const uncached = (url: string) => `${url}${url.includes('?') ? '&' : '?'}v=${Date.now()}`

/** A photo as the album's pages show it. */
export type ShownPhoto = AlbumPhoto & ReturnType<typeof photoUrls>

export const shownPhoto = (photo: AlbumPhoto, quality: 50 | 85 = 50): ShownPhoto => ({
  ...photo,
  ...photoUrls(photo, quality),
})

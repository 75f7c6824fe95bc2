import type { AlbumPhoto } from '@/api/records/album'

/** Behind a watermark the bucket takes its next instruction after a "|". */
const scaled = (url: string, separator: string, size: string) => `${url}${separator}imageView2/0/w/${size}`
const separatorFor = (url: string) => (url.includes('?watermark') ? '|' : '?')

/** The address of a photo's small copy. */
export const thumbnail = (url: string, separator = separatorFor(url)) => scaled(url, separator, '400/h/1000/q/70')

/** What a photo's tile and the viewer show; both are far smaller than the photo itself. */
export const photoUrls = ({ url, bizUrl }: Pick<AlbumPhoto, 'url' | 'bizUrl'>, quality: 50 | 85) => ({
  thumb: thumbnail(bizUrl, separatorFor(url)),
  display: scaled(url, separatorFor(url), `1600/h/3000/q/${quality}`),
})

/** A photo as the album's pages show it. */
export type ShownPhoto = AlbumPhoto & ReturnType<typeof photoUrls>

export const shownPhoto = (photo: AlbumPhoto, quality: 50 | 85 = 50): ShownPhoto => ({
  ...photo,
  ...photoUrls(photo, quality),
})

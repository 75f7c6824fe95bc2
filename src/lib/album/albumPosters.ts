import type { Album, AlbumPhoto } from '@/api/records/album'
import { picture } from '@/app/config'
import { sized } from '@/lib/media/sized'
import type { Layer, PosterLayout, TextLayer } from '@/lib/poster/poster'

const caption = (layer: Pick<TextLayer, 'top' | 'width' | 'size'> & Partial<TextLayer>): TextLayer => ({
  text: '扫描二维码观看相册直播',
  left: 0,
  align: 'center',
  ...layer,
})

/** An album's code by itself. */
export const codeCard = (qrCode: string): PosterLayout => ({
  width: 632,
  height: 704,
  radius: 16,
  background: '#ffffff',
  layers: [
    { picture: picture('album/codeCard.png'), left: 0, top: 0, width: 632, height: 704 },
    { text: '相册二维码', left: 0, top: 88, width: 632, align: 'center', size: 38, weight: 500, color: '#ffffff' },
    { qrCode, left: 144, top: 248, size: 344 },
    caption({ top: 630, width: 632, size: 28, color: '#000000' }),
  ],
})

type Announced = Pick<Album, 'title' | 'coverImg' | 'activityTime' | 'province' | 'city'>

/** An album with its cover, its facts and whichever code leads there. */
export function albumPoster(
  { title, coverImg, activityTime, province, city }: Announced,
  qrCode: string,
): PosterLayout {
  const fact = { top: 586, size: 24, color: '#666666', weight: 400, lines: 1 }
  return {
    width: 638,
    height: 902,
    radius: 16,
    background: '#ffffff',
    layers: [
      { picture: sized(coverImg, 'fine'), left: 40, top: 40, width: 558, height: 418 },
      { text: title, left: 40, top: 485, width: 558, lines: 2, size: 30, weight: 500, color: '#333333' },
      { picture: picture('album/clock.png'), left: 40, top: 592, width: 24, height: 24 },
      { ...fact, text: activityTime.split(' ')[0], left: 72, width: 320 },
      { picture: picture('album/place.png'), left: 410, top: 592, width: 24, height: 24 },
      { ...fact, text: [province, city].filter(Boolean).join('-'), left: 435, width: 195 },
      { left: 40, top: 648, width: 558, height: 2, fill: '#e6e6e6' },
      { qrCode, left: 253, top: 680, size: 132 },
      caption({ top: 829, width: 638, size: 24, weight: 400, color: '#808080' }),
    ],
  }
}

/** The grounds of a photo's poster, and the colours that can be read on them. */
export const photoPosterLooks = [
  { name: '白色模版', background: '#ffffff', color: '#333333' },
  { name: '黑色模版', background: 'rgba(43,45,46,0.9)', color: '#ffffff' },
]

/** One photo, with nobody cut off, over a title and a code. */
export const photoPoster = (
  { url }: Pick<AlbumPhoto, 'url'>,
  title: string,
  qrCode: string,
  { background, color }: (typeof photoPosterLooks)[number],
): PosterLayout => ({
  width: 638,
  height: 950,
  radius: 16,
  background,
  fileType: 'jpg',
  layers: [
    { picture: sized(url, 'fine'), left: 40, top: 40, width: 558, height: 640, whole: true, required: true },
    { text: title, left: 40, top: 730, width: 380, lines: 2, size: 30, weight: 500, color },
    // The ground shows through, since a second coat of it would be darker.
    { qrCode, left: 450, top: 713, size: 145, color, background: 'rgba(0,0,0,0)' },
    caption({ top: 888, width: 558, size: 28, color }),
  ],
})

/** Photos one below the other; `footer` closes them with a title and a code. */
export function longPicture(
  photos: Pick<AlbumPhoto, 'url' | 'width' | 'height'>[],
  footer?: { title: string; qrCode: string },
): PosterLayout {
  let top = 20
  const layers: Layer[] = photos.map((photo) => {
    const width = Math.min(280, photo.width)
    const height = (photo.height * width) / photo.width
    const left = 20 + (280 - width) / 2
    const layer = { picture: sized(photo.url, 'screen'), required: true, left, top, width, height }
    top += height
    return layer
  })
  if (footer) {
    layers.push(
      { text: footer.title, left: 20, top: top + 15, width: 280, lines: 2, size: 15, weight: 400, color: '#333333' },
      { left: 20, top: top + 73, width: 280, height: 1, fill: '#e6e6e6' },
      { qrCode: footer.qrCode, left: 130, top: top + 90, size: 66 },
      caption({ top: top + 176, width: 320, size: 14, color: '#000000' }),
    )
    top += 251
  }
  // It is as wide as a phone in other apps, and not the half of one.
  return { width: 320, height: top, radius: 8, background: '#ffffff', fileType: 'jpg', enlarged: 3, layers }
}

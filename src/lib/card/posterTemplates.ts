import type { UserInfo } from '@/api/records/user'
import { picture } from '@/app/config'
import type { Box, Layer, PosterLayout } from '@/lib/poster/poster'

type Place = [left: number, top: number]
type Square = [...Place, side: number]

/** Where a template's picture leaves room for the card. */
interface Room {
  avatar: Square
  name: [...Place, size: number]
  job: [...Place, size: number]
  company: [...Place, size: number]
  /** Phone, e-mail and signature: each an icon, and the text beside it. */
  icons: [...Place, width: number, height: number][]
  texts: Place[]
  signature: { width: number; length: number }
  code: Square
  caption: [...Place, width: number, size: number]
}

/** A coloured head, white paper below. */
const paper: Room = {
  avatar: [78, 34, 150],
  name: [304, 77, 29],
  job: [285, 125, 33],
  company: [83, 400, 25],
  icons: [
    [77, 462, 20, 32],
    [73, 522, 28, 26],
    [74, 580, 26, 28],
  ],
  texts: [
    [124, 462],
    [125, 522],
    [123, 580],
  ],
  signature: { width: 440, length: 36 },
  code: [216, 666, 170],
  caption: [180, 842, 310, 20],
}
/** One colour all over, with large icons. */
const plain: Room = {
  avatar: [60, 40, 160],
  name: [270, 70, 30],
  job: [270, 130, 32],
  company: [57, 237, 29],
  icons: [
    [74, 320, 48, 48],
    [74, 438, 48, 48],
    [74, 560, 48, 48],
  ],
  texts: [
    [140, 332],
    [144, 444],
    [140, 566],
  ],
  signature: { width: 330, length: 13 },
  code: [94, 678, 166],
  caption: [270, 720, 180, 24],
}
/** All above, a photo below. */
const photo: Room = {
  avatar: [40, 72, 150],
  name: [220, 90, 28],
  job: [220, 130, 28],
  company: [220, 170, 28],
  icons: [
    [40, 280, 30, 30],
    [40, 344, 32, 24],
    [40, 406, 29, 28],
  ],
  texts: [
    [80, 280],
    [80, 344],
    [80, 406],
  ],
  signature: { width: 270, length: 22 },
  code: [386, 260, 180],
  caption: [350, 450, 310, 20],
}

const white = '#ffffff'

/** What a card looks like on each template, by the template's id. */
function styleOf(id: number) {
  if (id > 18)
    return { room: photo, head: white, ink: white, note: white, icons: 19, files: ['phone', 'e-mail', 'qianming'] }
  const isPaper = id <= 11
  return {
    room: isPaper ? paper : plain,
    head: white,
    ink: isPaper ? '#3f3f3f' : white,
    icons: id,
    note: isPaper ? '#666666' : white,
    files: ['phone', 'email', 'text'],
  }
}

/** Whether a card's poster can be drawn in this template. */
export const hasTemplate = (id: number) => id >= 1 && id <= 21

/** A signature that is too long for its template ends in dots, and never in half an emoji. */
export function shortened(signature: string, length: number) {
  if (signature && signature.length < length) return signature
  return `${signature.slice(0, length - 1).replace(/[\ud800-\udbff]$/, '')}...`
}

type Card = Pick<UserInfo, 'face' | 'name' | 'job' | 'company' | 'phone' | 'email' | 'personalSignature'>

/** Somebody's card as a poster, with the code that leads to it. */
export function templatePoster({ id, url }: { id: number; url: string }, card: Card, code: string): PosterLayout {
  const { room, head, ink, note, icons, files } = styleOf(id)
  const square = ([left, top, side]: Square): Box => ({ left, top, width: side, height: side })
  const isBesideCode = (top: number, size: number) => top + size > room.code[1] && top < room.code[1] + room.code[2]
  const line = (text: string, [left, top]: Place | [...Place, number], size: number, color: string): Layer => ({
    text: text || '未填写',
    left,
    top,
    // Up to the code beside it, or the edge.
    width: (isBesideCode(top, size) ? room.code[0] - 10 : 590) - left,
    size,
    smallest: 12,
    lines: 1,
    color,
  })
  const [captionLeft, captionTop, captionWidth, captionSize] = room.caption
  return {
    width: 620,
    height: 884,
    layers: [
      { picture: url, left: 0, top: 0, width: 620, height: 884, radius: 12, required: true },
      { picture: card.face, ...square(room.avatar), radius: 10 },
      line(card.name, room.name, room.name[2], head),
      line(card.job, room.job, room.job[2], head),
      line(card.company, room.company, room.company[2], ink),
      ...room.icons.map(([left, top, width, height], place): Layer => ({
        picture: picture(`template/icon/${icons}/${files[place]}.png`),
        whole: true,
        left,
        top,
        width,
        height,
      })),
      line(card.phone, room.texts[0], 24, note),
      line(card.email, room.texts[1], 24, note),
      {
        text: shortened(card.personalSignature ?? '', room.signature.length),
        size: 24,
        color: note,
        lines: 2,
        left: room.texts[2][0],
        top: room.texts[2][1],
        width: room.signature.width,
      },
      { picture: code, ...square(room.code), required: true },
      {
        text: '扫描二维码查看我更多资料',
        left: captionLeft,
        top: captionTop,
        width: captionWidth,
        size: captionSize,
        color: note,
        lines: 2,
      },
    ],
  }
}

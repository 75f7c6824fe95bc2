import type { Activity } from '@/api/records/activity'
import { picture } from '@/app/config'
import type { Layer, PosterLayout, ShapeLayer, TextLayer } from '@/lib/poster/poster'
import { monthAndDay } from '@/lib/time'

type Announced = Pick<Activity, 'title' | 'activityIntroduction' | 'startTime' | 'address'>

interface Told {
  title: string
  introduction: string
  date: string
  address: string
  qrCode: string
}

const white = '#ffffff'
const ink = '#333333'

type Place = [left: number, top: number, width?: number, height?: number]
type Look = Partial<TextLayer>

const text = (words: string, [left, top, width, height]: Place, size: number, ...looks: Look[]): TextLayer =>
  Object.assign({ text: words, left, top, width, height, size, color: white, weight: 500 }, ...looks)

/** A title may have twenty characters: a long one gets smaller, down to what can still be read. */
const title = (words: string, place: Place, size: number, ...looks: Look[]) =>
  text(words, place, size, { smallest: 16 }, ...looks)

const block = (left: number, top: number, width: number, height: number, fill = white): ShapeLayer => ({
  left,
  top,
  width,
  height,
  fill,
})

/** A code in the middle of a white square. */
const code = (qrCode: string, left: number, top: number, side: number, size: number): Layer[] => [
  block(left, top, side, side),
  { qrCode, left: left + (side - size) / 2, top: top + (side - size) / 2, size },
]

const normal = { weight: 400 }
const dark = { color: ink }
const centred = { align: 'center' } as const
const upTo = (lines: number) => ({ lines })
/** As many lines as there is room for. */
const address = (words: string, place: Place, size: number, ...looks: Look[]) =>
  text(words, place, size, { lines: 2, smallest: 18 }, ...looks)

const invitation = '邀\n请\n函'

/** What stands on each of the grounds, in their order. These and their thumbnails lie in `activity/posters/` of the bucket. */
const designs: ((activity: Told) => Layer[])[] = [
  (of) => [
    text('策略研讨', [230, 70], 100, normal, { lineHeight: 144 }),
    text([...of.title].slice(0, 8).join('\n'), [40, 62], 108, normal, { lineHeight: 114 }),
    text(of.introduction, [236, 350, 394], 32, normal, upTo(6)),
    text(`时间：${of.date}`, [344, 740], 28, { width: 300, lines: 1, smallest: 20 }),
    ...code(of.qrCode, 430, 804, 200, 180),
    address(of.address, [246, 1014, 384, 68], 24),
  ],
  (of) => [
    title(of.title, [56, 46, 560, 170], 56, centred),
    text(of.introduction, [108, 248, 456], 32, normal, upTo(6)),
    text(of.date, [0, 550, 670], 28, centred),
    address(of.address, [156, 614, 400], 24, centred),
    ...code(of.qrCode, 260, 768, 170, 150),
  ],
  (of) => [
    title(of.title, [30, 60, 610], 68, centred, upTo(1)),
    block(146, 186, 76, 2),
    block(450, 186, 76, 2),
    text('INVITATION', [232, 162, 210], 32, centred),
    text(of.introduction, [60, 318, 544], 32, normal, upTo(6)),
    ...code(of.qrCode, 240, 684, 200, 180),
    text(of.date, [0, 924, 670], 23, normal, centred),
    address(of.address, [100, 988, 472], 24, centred),
  ],
  (of) => [
    title(of.title, [30, 64, 610, 200], 68, normal),
    text('INVITATION', [30, 274], 32, normal),
    text(of.introduction, [30, 364, 466], 32, normal, dark, upTo(6)),
    ...code(of.qrCode, 30, 684, 200, 180),
    text(of.date, [30, 926], 28, dark),
    address(of.address, [30, 980, 440], 24, dark),
  ],
  (of) => [
    title(of.title, [30, 44, 356, 190], 68, normal),
    text(of.introduction, [40, 296, 460], 32, normal, dark, upTo(10)),
    text(of.date, [40, 856, 380], 38, dark, upTo(1), { smallest: 24 }),
    address(of.address, [40, 918, 338], 24, dark, upTo(3)),
    ...code(of.qrCode, 442, 846, 200, 180),
  ],
  (of) => [
    title(of.title, [30, 76, 610], 68, normal, centred, upTo(1)),
    text(of.introduction, [117, 333, 452], 32, normal, centred, upTo(10)),
    text('INVITATION', [0, 188, 670], 32, centred),
    ...[140, 446].map((left) => ({
      left,
      top: 212,
      width: 86,
      height: 0,
      border: { width: 2, color: white, dashed: true },
    })),
    text(of.date, [40, 858], 28),
    address(of.address, [40, 918, 340], 24, upTo(3)),
    ...code(of.qrCode, 432, 856, 220, 180),
  ],
  (of) => [
    title(of.title, [30, 90, 610, 200], 100, normal, centred),
    text(of.introduction, [66, 356, 542], 32, normal, centred, upTo(3)),
    ...code(of.qrCode, 220, 506, 220, 180),
    address(of.address, [108, 748, 456], 24, normal, centred, { color: '#fffefd' }),
    text(`时间：${of.date}`, [0, 930, 670], 28, centred),
  ],
  (of) => {
    const peach = { color: '#f9cab1' }
    return [
      title(of.title, [48, 290, 300, 130], 48, peach),
      block(40, 426, 84, 8, peach.color),
      text(of.introduction, [54, 454, 282], 28, peach, upTo(6)),
      ...code(of.qrCode, 430, 624, 220, 180),
      address(`地址：\n${of.address}`, [54, 864, 356], 24, peach, upTo(4)),
      text(`时间：\n${of.date}`, [54, 764], 24, peach),
    ]
  },
  (of) => [
    title(of.title, [68, 466, 184, 62], 24, centred, { color: '#860000' }),
    text(of.introduction, [68, 552, 534], 28, upTo(4), { color: '#f9cab1' }),
    ...code(of.qrCode, 220, 738, 220, 180),
    text(`时间：${of.date}`, [0, 984, 670], 24, centred),
    address(`地址：${of.address}`, [15, 1034, 640], 24, centred, upTo(1)),
  ],
  (of) => [
    title(of.title, [56, 80, 560, 160], 56, normal),
    text('诚邀参加', [58, 302], 32, normal),
    text(of.introduction, [68, 392, 534], 28, upTo(4)),
    ...code(of.qrCode, 422, 856, 220, 180),
    text(`时间：${of.date}`, [46, 946], 24),
    address(`地址：${of.address}`, [46, 1008, 342], 24),
  ],
  (of) => [
    title(of.title, [38, 68, 400, 168], 60, normal),
    text(invitation, [526, 54], 96, { lineHeight: 108 }),
    block(52, 284, 2, 116),
    text(of.introduction, [48, 416, 432], 28, upTo(4)),
    block(52, 598, 2, 116),
    ...code(of.qrCode, 48, 868, 220, 180),
    text(`时间：${of.date}`, [48, 730], 24),
    address(`地址：${of.address}`, [48, 780, 432], 24),
  ],
  (of) => [
    text('邀请函', [0, 80, 670], 96, centred),
    text('精英荟萃 诚心邀请', [0, 216, 670], 24, centred),
    text('科技改变生活 汇聚行业精英', [30, 268, 610], 28, centred, upTo(1)),
    block(158, 438, 68, 2),
    block(444, 438, 68, 2),
    title(of.title, [230, 414, 210, 56], 32, centred),
    text(of.introduction, [126, 490, 420], 28, upTo(4)),
    text(`时间\n${of.date}`, [0, 684, 670], 28, centred),
    address(`地址\n${of.address}`, [126, 780, 420], 28, centred, upTo(3)),
    ...code(of.qrCode, 240, 910, 190, 150),
  ],
  (of) => {
    const pine = '#558e94'
    const label = (words: string, top: number) => [
      block(40, top, 38, 4, pine),
      text(words, [40, top + 12], 28, normal, { color: pine }),
    ]
    return [
      title(of.title, [40, 58, 512, 190], 64),
      ...label('时间', 278),
      text(of.date, [40, 338], 28),
      ...label('地址', 402),
      address(of.address, [48, 462, 432], 28),
      ...label('介绍', 566),
      text(of.introduction, [48, 626, 432], 28, upTo(4)),
      ...code(of.qrCode, 44, 790, 220, 180),
      text('扫码查看更多', [44, 1020], 28, { color: pine }),
      text(invitation, [510, 684], 96, { lineHeight: 108 }),
    ]
  },
  (of) => [
    title(of.title, [108, 46, 460, 200], 76, normal, { lineHeight: 96 }),
    text(`介绍\n${of.introduction}`, [40, 662, 432], 24, upTo(4)),
    text(`时间\n${of.date}`, [40, 400], 28),
    address(`地址：${of.address}`, [40, 514, 432], 24, upTo(3)),
    ...code(of.qrCode, 40, 828, 220, 180),
  ],
  (of) => {
    const label = (words: string, top: number) => [
      text(words, [40, top], 28, { weight: 'bold', color: '#0f68ff' }),
      block(40, top + 46, 202, 2),
    ]
    return [
      title(of.title, [60, 40, 532, 300], 72, { lineHeight: 96 }),
      text(of.introduction, [40, 394, 514], 24, upTo(5)),
      ...label('时间/Time', 612),
      text(of.date, [40, 664], 28),
      ...label('地址/address', 738),
      address(of.address, [40, 790, 432], 28),
      ...code(of.qrCode, 40, 888, 190, 160),
    ]
  },
  (of) => [
    title(of.title, [40, 92, 448, 160], 56, { color: '#000000', lineHeight: 72 }),
    { left: 512, top: 92, width: 116, height: 116, radius: 8, border: { width: 2, color: ink } },
    text('诚挚\n邀请', [512, 92, 116], 40, normal, centred, { color: '#000000', lineHeight: 58 }),
    text('Invitations', [512, 212, 116], 18, dark, centred),
    block(40, 384, 2, 81, ink),
    block(40, 466, 363, 2, ink),
    { left: 52, top: 330, width: 378, height: 124, border: { width: 2, color: ink } },
    text(`时间：${of.date}`, [64, 340, 360], 24, dark, upTo(1)),
    address(`地址：${of.address}`, [64, 374, 360], 24, dark),
    text(of.introduction, [40, 540, 420], 24, dark, upTo(5)),
    ...code(of.qrCode, 40, 888, 190, 160),
  ],
  (of) => {
    const sand = { weight: 'bold', color: '#ddcb9a' } as const
    return [
      text('一呼百应\n聚势前行', [48, 174], 36, normal, dark),
      title(of.title, [48, 296, 582, 160], 56, normal, dark),
      block(48, 482, 80, 12, '#e1d2ab'),
      text('诚邀您光临', [48, 502], 36, normal, dark, { lineHeight: 64 }),
      text('时间', [54, 612], 28, sand),
      text(of.date, [54, 664], 28, dark),
      text('地址', [54, 744], 28, sand),
      address(of.address, [40, 796, 432], 28, dark),
      ...code(of.qrCode, 40, 888, 190, 160),
      text(invitation, [484, 566], 144, { color: '#000000', lineHeight: 144 }),
    ]
  },
  (of) => {
    const sky = { ...normal, color: '#9cbfd7' }
    return [
      block(430, 468, 191, 2),
      block(430, 584, 191, 2),
      title(of.title, [430, 476, 192, 102], 32, { lineHeight: 48 }),
      text(of.introduction, [48, 618, 432], 28, upTo(4)),
      text('时间', [54, 844], 24, sky),
      text(of.date, [54, 888], 24, normal, dark),
      text('地址', [54, 932], 24, sky),
      address(of.address, [40, 976, 360], 24, dark),
      ...code(of.qrCode, 430, 888, 190, 160),
    ]
  },
]

/** The small pictures of all posters, to choose from. */
export const posterSamples = designs.map((_, key) => picture(`activity/posters/small${key}.jpg`))

/** As 2024年3月5日. */
const dayIn = (startTime: string) => `${startTime.slice(0, 4)}年${monthAndDay(startTime)}`

/** An activity's poster in one of the designs, with the code that leads there; none where there is no such design. */
export function activityPoster(key: number, activity: Announced, qrCode: string): PosterLayout | undefined {
  const { title, activityIntroduction: introduction, startTime, address } = activity
  const layers = designs[key]?.({ title, introduction, date: dayIn(startTime), address, qrCode })
  const [width, height] = [670, 1100]
  const ground = { picture: picture(`activity/posters/${key}.jpg`), left: 0, top: 0, width, height, required: true }
  return layers && { width, height, background: white, fileType: 'jpg', layers: [ground, ...layers] }
}

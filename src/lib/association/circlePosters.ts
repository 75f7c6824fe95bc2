/*
 * Lays out the pictures through which a community is shared, joined or signed in to. Each function
 * turns a record, and mostly a code picture, into a plain layout without drawing or loading
 * anything. Layers are listed from back to front, so backgrounds come first and the small emblems
 * follow the codes they sit on. Codes are marked `required`, unlike the other pictures.
 */
import type { Circle } from '@/api/records/circle'
import { picture } from '@/app/config'
import { cut } from '@/lib/poster/cut'
import type { Layer, PosterLayout } from '@/lib/poster/poster'

/**
 * Takes the bare name, without folder or ending.
 */
const own = (name: string) => picture(`association/${name}.png`)

/** Faces in rows of three. */
const faces = (images: string[], at: (column: number, row: number) => [number, number], size: number): Layer[] =>
  images.slice(0, 9).map((image, place) => {
    // The fifth face has place 4, so column 1 and row 1. On the share image that gives 26.7 and
    // 26.4, on the code card 97 and 128. Past nine faces the list is cut, which keeps the grid to
    // three rows.
    const [left, top] = at(place % 3, Math.floor(place / 3))
    return { picture: image, left, top, width: size, height: size }
  })

/** The small picture that a community's invitations travel with. */
export function circleShareImage({ title, memberNum, demandNum, headImages, memberList }: Circle): PosterLayout {
  // Shared by the header texts, which lie on the background picture; the tiles bring their own
  // colours.
  const white = { color: '#ffffff' }
  // Columns are 73.8 apart and a tile is 67.8 wide, which leaves gaps of 6. The last tile ends at
  // 225 of 234.
  const columns = [9.6, 83.4, 157.2]
  // Rows are 40.2 apart for tiles 34.8 high. The first starts below the grid of header faces,
  // which ends at 53.1.
  const rows = [64.2, 104.4, 144.6]
  // Nine is what three columns by three rows hold; a tenth member would find no entry in `rows`.
  // With no members there are simply no tiles.
  const tiles = memberList.slice(0, 9).flatMap(({ headImg, userName, job }, place): Layer[] => {
    // The sixth member has place 5, so column 2 and row 1: left 157.2, top 104.4.
    const [left, top] = [columns[place % 3], rows[Math.floor(place / 3)]]
    // Four layers for a member, flattened into one list. The tile's background has to come before
    // the face and the texts, which are placed relative to its corner.
    return [
      { picture: own('type'), left, top, width: 67.8, height: 34.8, radius: 3 },
      { picture: headImg, left: left + 2.4, top: top + 2.4, width: 30, height: 30, radius: 3 },
      { text: cut(userName, 2, 2), left: left + 34.2, top: top + 2.4, size: 10.8, color: '#1b2130' },
      { text: cut(job, 2, 1), left: left + 37.2, top: top + 18, size: 8.4, color: '#5f6b7e' },
    ]
  })
  // The tiles are spread in last, over the background picture that fills the whole layout.
  return {
    width: 234,
    height: 189,
    enlarged: 3,
    layers: [
      { picture: own('bg'), left: 0, top: 0, width: 234, height: 189 },
      { text: cut(title, 12, 9), left: 64.2, top: 12, width: 160.8, height: 13.2, size: 14.4, ...white },
      { text: String(memberNum), left: 79.8, top: 40.5, width: 30, height: 10.2, size: 12, ...white },
      { text: String(demandNum), left: 141.6, top: 40.5, width: 30, height: 10.2, size: 12, ...white },
      ...faces(headImages, (column, row) => [12.3 + column * 14.4, 12 + row * 14.4], 12.3),
      ...tiles,
    ],
  }
}

/** The card that leads into a community, with its large code. */
export const codeCard = ({ title, memberNum, headImages }: Circle, qrCode: string): PosterLayout => ({
  width: 690,
  height: 880,
  layers: [
    { picture: own('codeBeijing'), left: 0, top: 0, width: 690, height: 880 },
    { text: cut(title, 12, 9), left: 228, top: 80, width: 430, height: 42, size: 34, weight: 600, color: '#333333' },
    { text: `${memberNum}人`, left: 275, top: 158, size: 28, color: '#333333' },
    { picture: qrCode, required: true, left: 91, top: 250, width: 500, height: 500 },
    { picture: own('yaoqingcode'), left: 302, top: 460, width: 86, height: 86 },
    ...faces(headImages, (column, row) => [52 + column * 45, 83 + row * 45], 40),
  ],
})

/** The same, as it is drawn for a community opened by its number alone: with four faces. */
export const plainCodeCard = ({ title, memberNum, headImages }: Circle, qrCode: string): PosterLayout => ({
  width: 694,
  height: 887,
  background: '#ffffff',
  radius: 20,
  layers: [
    { fill: '#F1F1F1', left: 26, top: 29, width: 105, height: 105, radius: 8 },
    ...headImages.slice(0, 4).map((face, place): Layer => ({
      picture: face,
      left: 34 + (place % 2) * 50,
      top: 37 + Math.floor(place / 2) * 50,
      width: 42,
      height: 42,
    })),
    { text: title, left: 150, top: 44, width: 520, height: 44, size: 32, weight: 'bold', color: '#333333' },
    { picture: picture('image/peopleNum.png'), left: 150, top: 100, width: 33, height: 33 },
    { text: `${memberNum}人`, left: 190, top: 100, size: 26, color: '#333333' },
    { picture: qrCode, required: true, left: 67, top: 205, width: 560, height: 560 },
    {
      text: '扫二维码进入社群',
      left: 67,
      top: 800,
      width: 560,
      size: 32,
      align: 'center',
      color: '#666666',
    },
  ],
})

/** What a member shows to be signed in. */
export const signInCard = (qrCode: string): PosterLayout => ({
  width: 690,
  height: 749,
  radius: 10,
  layers: [
    { picture: own('qiandaocode'), left: 0, top: 0, width: 690, height: 749 },
    { picture: qrCode, required: true, left: 145, top: 249, width: 400, height: 400 },
    { picture: own('mid'), left: 302, top: 405, width: 86, height: 86 },
    { text: '仅用于签到', left: 0, top: 680, width: 690, size: 36, align: 'center', color: '#666666' },
  ],
})

/**
 * Plain texts instead of a `Circle`, so a caller can pass wording that isn't taken from a record.
 */
interface Invitation {
  /**
   * Centred in a box from 75 to 675, the middle of a poster 750 wide.
   */
  title: string
  /**
   * Its box ends at 474, which leaves 35 before the code at 509.
   */
  introduction: string
  /**
   * May be empty: `blankPoster` then fills the frame, which shows 24 of white on each side.
   */
  cover: string
}

/** What brings friends into a community: its picture, what it is, and the code that leads in. */
export const invitationPoster = ({ title, introduction, cover }: Invitation, qrCode: string): PosterLayout => ({
  width: 750,
  height: 1134,
  background: { from: '#5b87ff', to: '#2b5ce6' },
  layers: [
    { fill: 'rgba(255,255,255,0.14)', left: -120, top: 430, width: 420, height: 420, radius: 210 },
    { fill: 'rgba(255,255,255,0.1)', left: 520, top: -80, width: 360, height: 360, radius: 180 },
    { fill: '#ffffff', left: 70, top: 50, width: 610, height: 579, radius: 24 },
    { picture: cover || blankPoster(), left: 94, top: 74, width: 562, height: 531, radius: 16 },
    { fill: '#ffffff', left: 34, top: 644, width: 682, height: 430, radius: 24 },
    {
      text: title,
      left: 75,
      top: 684,
      width: 600,
      height: 50,
      size: 36,
      weight: 'bold',
      align: 'center',
      color: '#333333',
    },
    { text: introduction, left: 64, top: 780, width: 410, height: 250, size: 24, color: '#373737' },
    { picture: qrCode, required: true, left: 509, top: 779, width: 160, height: 160 },
    { text: '扫码加入社群', left: 479, top: 955, width: 220, size: 26, align: 'center', color: '#666666' },
  ],
})

/** Stands where a community has no picture of its own. */
export const defaultCover = () => picture('association/cover.png')
/** Stands on a poster in place of a picture that a community doesn't have. */
export const blankPoster = () => picture('association/blank.png')

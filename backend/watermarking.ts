import sharp, { type OverlayOptions } from 'sharp'
import { opened } from './pictures'
import { pathOf } from './uploads'

interface Size {
  width: number
  height: number
}

/** `watermark/1/image/…/gravity/…`: each value follows its name. */
function valuesOf(instruction: string) {
  const [, , ...parts] = instruction.split('/')
  const value = (name: string) => (parts.includes(name) ? parts[parts.indexOf(name) + 1] : '')
  return { value, number: (name: string) => Number(value(name)) || 0 }
}

/** Only own pictures are read, whatever host the address names. */
const ownPath = (address: string) => pathOf(address.replace(/^\w+:\/\/([^/]*\/bucket\/)?/, ''))

/** The app asks for no larger ones, in thousandths of the photo's area. They would take as long as many photos. */
const largest = 250

const clear = { r: 0, g: 0, b: 0, alpha: 0 }

/**
 * A watermark as it lies on a photo of this size; nothing where its picture can't be had. `scale` is what the photo itself
 * was scaled by: margins are told for the whole one.
 */
export async function watermarkOn(
  photo: Size,
  instruction: string,
  scale: number,
): Promise<OverlayOptions | undefined> {
  const { value, number } = valuesOf(instruction)
  if (number('spcent') > largest) return
  const path = ownPath(Buffer.from(value('image'), 'base64url').toString())
  const mark = path && opened(path)
  const known = mark && (await mark.metadata().catch(() => undefined))
  if (!mark || !known) return

  const area = (photo.width * photo.height * number('spcent')) / 1000
  const ratio = known.autoOrient.width / known.autoOrient.height
  const within = (side: number, longest: number) => Math.max(1, Math.min(longest, Math.round(side)))
  const isTiled = value('batch') === '1'
  const opacity = Math.round(2.55 * Math.min(number('dissolve'), 100))
  const drawn = await mark
    .resize({
      width: within(Math.sqrt(area * ratio), photo.width),
      height: within(Math.sqrt(area / ratio), photo.height),
      fit: 'inside',
    })
    .ensureAlpha()
    .composite([
      {
        input: Buffer.from([0, 0, 0, opacity]),
        raw: { width: 1, height: 1, channels: 4 },
        tile: true,
        blend: 'dest-in',
      },
    ])
    .png({ compressionLevel: 1 })
    .toBuffer()

  if (isTiled) {
    const turned = await sharp(drawn).rotate(number('degree'), { background: clear }).toBuffer()
    const input = await sharp(turned)
      .resize({ ...photo, fit: 'inside', withoutEnlargement: true })
      .toBuffer()
    return { input, tile: true }
  }

  const { width, height } = await sharp(drawn).metadata()
  const gravity = value('gravity')
  const place = (room: number, margin: number, isFirst: boolean, isLast: boolean) => {
    const wanted = isFirst ? margin : isLast ? room - margin : room / 2
    return Math.round(Math.min(Math.max(wanted, 0), room))
  }
  const left = place(photo.width - width, number('dx') * scale, gravity.endsWith('west'), gravity.endsWith('east'))
  const top = place(
    photo.height - height,
    number('dy') * scale,
    gravity.startsWith('north'),
    gravity.startsWith('south'),
  )
  return { input: drawn, left, top }
}

import { createHash } from 'node:crypto'
import { mkdirSync } from 'node:fs'
import { readFile, rename, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Context, Next } from 'hono'
import { atMost } from '@/lib/atMost'
import { pictureSizes } from '@/lib/media/sized'
import { decoded } from '@/lib/outside'
import { isOnPhotos } from './album-service/watermarks'
import { opened } from './pictures'
import { watermarkOn } from './watermarking'

let folder: string

/** Names the folder for the small copies of pictures. */
export function keepCopies(path: string) {
  folder = path
  mkdirSync(folder, { recursive: true })
}

/** What the address asks the bucket to do with the picture, one thing after the other. A last `v=` only renews it. */
const instructions = (url: string) =>
  (decoded(url.split('?').slice(1).join('?')) ?? '').replace(/[?&]?v=\d*$/, '').split('|')

/** Other sizes aren't made: strangers could fill the disk with them. */
const sizes = new Set(Object.values(pictureSizes))

/** What is to become of a picture: `marks` are drawn onto it, in their order. */
interface Wish {
  size?: string
  marks: string[]
  /** Whoever asks says that they can show it: half as large as a JPEG. */
  webp?: boolean
}

/** Sends the picture as its address asks for it, wherever the picture itself would be sent. */
export async function sendCopy(context: Context, next: Next) {
  await next()
  const wanted = instructions(context.req.url)
  const size = wanted.find((instruction) => sizes.has(instruction))
  const marks = wanted.filter((instruction) => instruction.startsWith('watermark/')).slice(0, 5)
  const original = context.res
  if (!size && !marks.length) return
  if (original.status !== 200 || !/^image\/(jpeg|png|webp)/.test(original.headers.get('content-type') ?? '')) return
  const length = original.headers.get('content-length')
  const webp = context.req.header('accept')?.includes('image/webp')
  const key = [context.req.path, length, size, ...marks, webp ? 'webp' : ''].join(' ').trimEnd()
  const name = createHash('sha1').update(key).digest('hex')
  const copy = await copyOf(original, { size, marks, webp }, join(folder, name))
  original.headers.set('content-length', String(copy.length))
  original.headers.append('vary', 'accept')
  if (copy.toString('latin1', 8, 12) === 'WEBP') original.headers.set('content-type', 'image/webp')
  context.res = new Response(new Uint8Array(copy), original)
}

const inWork = new Map<string, Promise<Buffer>>()

async function copyOf(original: Response, wish: Wish, file: string) {
  if (!inWork.has(file)) {
    const copy = readFile(file).catch(() => makeCopy(original, wish, file))
    inWork.set(
      file,
      copy.finally(() => inWork.delete(file)),
    )
  }
  const copy = await inWork.get(file)!
  if (!original.bodyUsed) await original.body?.cancel()
  return copy
}

/** The system reads files with the same few threads: some stay free for them. */
const inTurn = atMost(2)
/** For what can take many times longer than the small copies, which everybody waits for. */
const aside = atMost(1)
/** Watermarks that somebody only tries out wait for each other first: a photo waits for one of them at most. */
const trials = atMost(1)

async function makeCopy(original: Response, wish: Wish, file: string) {
  const whole = Buffer.from(await original.arrayBuffer())
  const isTrial = wish.marks.length > 0 && !isOnPhotos(wish.marks.join('|'))
  const draw = () => drawn(whole, wish)
  const turn = isTrial ? trials(() => aside(draw)) : wish.size ? inTurn(draw) : aside(draw)
  const copy = await turn.catch(() => undefined)
  // It is no picture after all.
  if (!copy) return whole
  if (isTrial) return copy
  await writeFile(`${file}.new`, copy)
  await rename(`${file}.new`, file)
  return copy
}

async function drawn(whole: Buffer, { size, marks, webp }: Wish) {
  const picture = opened(whole)
  const { format, pages = 1, autoOrient } = await picture.metadata()
  // What moves goes on moving.
  if (pages > 1) return whole
  const [widest, highest, quality] = size
    ?.match(/\d+(?=\/|$)/g)!
    .slice(2)
    .map(Number) ?? [Infinity, Infinity, 90]
  const isSmall = widest <= 800
  const scale = Math.min(1, widest / autoOrient.width, highest / autoOrient.height)
  const width = Math.max(1, Math.round(autoOrient.width * scale))
  const height = Math.max(1, Math.round(autoOrient.height * scale))
  // Watermarks are scaled like the photo: drawn first, they would cost ten times as much.
  const watermarks = await Promise.all(marks.map((mark) => watermarkOn({ width, height }, mark, scale)))
  const copy = await picture
    .resize({ width, height, fit: 'fill' })
    .composite(watermarks.flatMap((mark) => mark ?? []))
    // Smaller, for more time: too long for a whole photo.
    .toFormat(webp && isSmall && format === 'jpeg' ? 'webp' : format, {
      quality,
      mozjpeg: isSmall,
      palette: Boolean(size),
    })
    .toBuffer()
  return marks.length || copy.length < whole.length ? copy : whole
}

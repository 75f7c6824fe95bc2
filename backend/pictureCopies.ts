import { createHash } from 'node:crypto'
import { mkdirSync } from 'node:fs'
import { readFile, rename, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Context, Next } from 'hono'
import sharp from 'sharp'
import { atMost } from '@/lib/atMost'
import { pictureSizes } from '@/lib/media/sized'
import { decoded } from '@/lib/outside'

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

/** Sends the copy of a picture that the address asks for, wherever the picture itself would be sent. */
export async function sendCopy(context: Context, next: Next) {
  await next()
  const size = instructions(context.req.url).find((instruction) => sizes.has(instruction))
  const original = context.res
  if (!size || original.status !== 200 || !/^image\/(jpeg|png|webp)/.test(original.headers.get('content-type') ?? ''))
    return
  const length = original.headers.get('content-length')
  const name = createHash('sha1').update(`${context.req.path} ${length} ${size}`).digest('hex')
  const copy = await copyOf(original, size, join(folder, name))
  original.headers.set('content-length', String(copy.length))
  context.res = new Response(new Uint8Array(copy), original)
}

const inWork = new Map<string, Promise<Buffer>>()

async function copyOf(original: Response, size: string, file: string) {
  if (!inWork.has(file)) {
    const copy = readFile(file).catch(() => makeCopy(original, size, file))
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

async function makeCopy(original: Response, size: string, file: string) {
  const whole = Buffer.from(await original.arrayBuffer())
  const copy = await inTurn(() => scaled(whole, size)).catch(() => undefined)
  // It is no picture after all.
  if (!copy) return whole
  await writeFile(`${file}.new`, copy)
  await rename(`${file}.new`, file)
  return copy
}

async function scaled(whole: Buffer, size: string) {
  const [width, height, quality] = size
    .match(/\d+(?=\/|$)/g)!
    .slice(2)
    .map(Number)
  const picture = sharp(whole, { autoOrient: true })
  const { format, pages = 1 } = await picture.metadata()
  // What moves goes on moving.
  if (pages > 1) return whole
  const copy = await picture
    .resize({ width, height, fit: 'inside', withoutEnlargement: true })
    .toFormat(format, { quality })
    .toBuffer()
  return copy.length < whole.length ? copy : whole
}

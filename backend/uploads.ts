import { randomUUID } from 'node:crypto'
import { existsSync, mkdirSync, rmSync, statSync } from 'node:fs'
import { writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { extname, join, resolve, sep } from 'node:path'
import { serveStatic } from '@hono/node-server/serve-static'
import type { Context, Next } from 'hono'
import type { CosCredentials } from '@/api/records/common'
import { getAuthorization, getSignature } from '@/api/common-service'
import { uploadSignature } from '@/lib/media/uploadSignature'
import { answer } from './call'
import { isMentioned } from './mentions'
import { day, table } from './world'

const credentials = table<CosCredentials & { id: number }>('uploadCredentials')

/** By the real clock: phones tell by their own whether their credentials are still good. */
const seconds = () => Math.floor(Date.now() / 1000)

answer(getAuthorization, () => {
  credentials.rows.filter(({ ExpiredTime }) => ExpiredTime < seconds()).forEach(credentials.remove)
  const { id: _, ...granted } = credentials.add({
    TmpSecretId: randomUUID(),
    TmpSecretKey: randomUUID(),
    XCosSecurityToken: randomUUID(),
    ExpiredTime: seconds() + 30 * 60,
  })
  return granted
})

/** The video service is the phone's own business; browsers put their videos into the bucket. */
answer(getSignature, () => ({ sign: randomUUID() }))

/** The app's own files of the bucket. */
const own = resolve('backend/bucket')

let folder: string
let serve: ReturnType<typeof serveStatic>

/** What users upload lies beside the world, in the folder answered; where that isn't kept, the next process starts without. */
export function openUploads(worldFolder?: string) {
  folder = join(worldFolder || tmpdir(), worldFolder ? 'uploads' : `orlimo-${process.pid}.uploads`)
  if (!worldFolder) rmSync(folder, { recursive: true, force: true })
  mkdirSync(folder, { recursive: true, mode: 0o700 })
  serve = serveStatic({ root: folder, rewriteRequestPath: (path) => path.replace(/^\/(bucket|backstage\/paper)/, '') })
  return folder
}

/** An uploaded page would speak for the app: whatever isn't listed here is served as mere data. */
const types: Record<string, string> = {
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
}

/** The form that the app posts to the bucket's root. */
export async function receiveUpload(context: Context) {
  const form = await context.req.parseBody()
  const { key, file } = form
  const granted = credentials.where('XCosSecurityToken', String(form['x-cos-security-token'])).at(0)
  if (!granted || granted.ExpiredTime < seconds() || form.Signature !== uploadSignature(granted))
    return context.text('AccessDenied', 403)
  // No file system takes a longer name.
  if (typeof key !== 'string' || !/^\w+\.\w+$/.test(key) || key.length > 255 || !(file instanceof File))
    return context.text('InvalidArgument', 400)
  // Nobody replaces what another has uploaded, or the app's own, whose tables aren't all files.
  if (key.endsWith('.json') || [own, folder].some((place) => existsSync(join(place, key))))
    return context.text('FileAlreadyExists', 409)
  await writeFile(join(folder, key), Buffer.from(await file.arrayBuffer()), { mode: 0o600 })
  return context.body(null, 200)
}

/** Identity cards and the like: only the staff still see them. */
const hidden = table<{ id: number; key: string }>('hiddenUploads')

/** The name under which somebody has put it into the bucket, if so. */
export const uploadedAs = (address: string) => /(?:\/bucket|bucket:\/)\/(\w+\.\w+)$/.exec(address)?.[1]

/** Before they are kept anywhere: what a record shows already, such as somebody's face, stays. */
export function hideUploads(addresses: string[]) {
  for (const address of new Set(addresses)) {
    const key = uploadedAs(address)
    if (key && !isMentioned(key)) hidden.add({ key })
  }
}

/** Of a form that was never sent, as one with an identity card. Whoever sends it later has it shown again. */
const isLeftOver = (key: string) =>
  !isMentioned(key) && Number(statSync(join(folder, key), { throwIfNoEntry: false })?.mtimeMs) < Date.now() - day

const isHidden = (key: string) => hidden.where('key', key).length > 0 || isLeftOver(key)

/** Where a file of the bucket lies on the disk; nowhere if it is hidden. */
export function pathOf(address: string) {
  const [key] = address.replace('bucket://', '').split('?')
  const path = resolve(own, key)
  if (/^\w+\.\w+$/.test(key) && !existsSync(path)) return isHidden(key) ? undefined : join(folder, key)
  return path.startsWith(own + sep) ? path : undefined
}

/** Answers a file that users have sent, unless it is hidden. */
export const serveUpload = (context: Context, next: Next) =>
  isHidden(context.req.path.replace('/bucket/', '')) ? Promise.resolve(context.notFound()) : serveFile(context, next)

/** Answers a file of the bucket. */
export async function serveFile(context: Context, next: Next) {
  const response = await serve(context, next)
  // Without such a file, it is whatever comes next.
  if (!(response instanceof Response)) return
  // Cameras write .JPG.
  const type = types[extname(context.req.path).toLowerCase()]
  response.headers.set('content-type', type ?? 'application/octet-stream')
  response.headers.set('x-content-type-options', 'nosniff')
  return response
}

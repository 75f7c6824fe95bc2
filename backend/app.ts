import type { IncomingMessage } from 'node:http'
import { join } from 'node:path'
import type { HttpBindings } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono, type MiddlewareHandler } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { compress } from 'hono/compress'
import { cors } from 'hono/cors'
import { csrf } from 'hono/csrf'
import { sendTable } from './activity-service/enrollTable'
import { sendPack, showPack } from './album-service/packPage'
import { isAddressed, isFromHere, originOf } from './address'
import { actions } from './backstage'
import { forEver, keptFor } from './caching'
import { answerCall, sendJson } from './call'
import { allOrNothing } from './changes'
import { startClock, stopClock } from './clock'
import { connectStream, cutAllStreams } from './live-service/streams'
import { keepCopies, sendCopy } from './pictureCopies'
import { answerPlaces } from './places'
import { cityGroups } from './cities'
import { regions } from './regions'
import { openUploads, receiveUpload, serveFile, serveUpload } from './uploads'
import { leaveWorld, openWorld, ownFolder } from './worldFile'
import { completeWorld, openDemoWorld } from './worlds'
import { demoPassword } from './worlds/demo/people'

export { connectPhone } from './pushes'

/** Calls are answered as soon as the file that answers them is there. */
import.meta.glob('./*-service/*.calls.ts', { eager: true })

/** Goes on with the world kept in a folder, or starts the demo world. Without a folder nothing is kept. */
export function open(path?: string, fresh = false) {
  const folder = path && ownFolder(path, fresh)
  const isKept = folder && openWorld(folder)
  keepCopies(join(openUploads(folder), 'copies'))
  allOrNothing(isKept ? completeWorld : openDemoWorld)
  startClock()
}

/** Another run of the backend takes over. */
export function leave() {
  stopClock()
  cutAllStreams()
  leaveWorld()
}

export const greeting = `演示账号 13800000001、13800000002、13800000003 (新用户)，密码 ${demoPassword}`

/** What the app itself asks for behind the scenes: there it speaks to WeChat, and pays. */
const appActions = ['/backstage/weChat', '/backstage/paid']

type Served = { Bindings: Partial<HttpBindings> }

/** Lets nobody else in. Unit tests come without a connection. */
const only =
  (isWelcome: (request: IncomingMessage) => boolean): MiddlewareHandler<Served> =>
  async ({ env, text }, next) =>
    !env?.incoming || isWelcome(env.incoming) ? next() : text('Forbidden', 403)

const mb = 1024 * 1024
const tooLong = { code: 1, message: '内容过长，请缩短后再试', data: null }
const upTo = (maxSize: number) => bodyLimit({ maxSize, onError: (context) => context.json(tooLong, 413) })
/** The largest thing that the app tells in words is a list of some hundred ids and texts … */
const textLimit = upTo(mb)
/** … but for goods, which may have 100,000 variants. */
const goodsLimit = upTo(50 * mb)

export const app = new Hono<Served>()
  .use(only(isAddressed))
  .use(compress())
  .use('/api/*', cors())
  .use('/bucket/*', cors())
  .use('/places/*', cors())
  .use('/streams/*', cors())
  .post('/api/goods-service/goods/:save{(add|update)Goods}', goodsLimit, answerCall)
  .post('/api/assemble-service/assemble/:save{(open|edit)Assemble}', goodsLimit, answerCall)
  .post('/api/*', textLimit, answerCall)
  .post('/streams/:id/:key?', textLimit, async ({ req, text }) => {
    const answer = await connectStream(req.param('id'), req.param('key'), await req.text())
    return answer ? text(answer, 201, { 'content-type': 'application/sdp' }) : text('Not found', 404)
  })
  .get('/bucket/cities.json', (context) => context.json(cityGroups))
  .get('/bucket/:table{(provinces|citys|areas)\\.json}', (context) => context.json(regions[context.req.param('table')]))
  .post('/bucket/', bodyLimit({ maxSize: 100 * mb }), receiveUpload)
  .get('/bucket/tables/:key', sendTable)
  .get('/bucket/packs/:key', showPack)
  .post('/bucket/packs/:key', textLimit, sendPack)
  .get('/bucket/*', sendCopy)
  // The app's own pictures. A newer one shows with the next visit, and nobody waits for it.
  .get('/bucket/*', keptFor('max-age=600, stale-while-revalidate=2592000'), serveStatic({ root: 'backend' }))
  .get('/bucket/:key{\\w+\\.\\w+}', keptFor(forEver), serveUpload)
  // The share site's way to the same files, for pages that read pictures back.
  .get('/txcos/*', ({ req, redirect }) => redirect(req.path.replace('/txcos/', '/bucket/') + new URL(req.url).search))
  .get('/places/v3/*', (context) => {
    const answer = answerPlaces(context.req.path.replace('/places/v3/', ''), context.req.query())
    return answer ? context.json(answer) : context.notFound()
  })
  .get('/qvmr-static/*', serveStatic({ root: 'backend' }))
  // Where invitations lead: the app opens as the inviter's guest.
  .get('/download/poster.html', (context) => context.redirect(`/#/pages/index/index${new URL(context.req.url).search}`))
  // Behind the scenes anyone can be signed in: neither the network nor another website open in the same browser
  // may come in here.
  .use('/backstage/*', csrf({ origin: (origin, context) => origin === originOf(context) }))
  .use(
    '/backstage/*',
    only((request) => appActions.includes(request.url!) || isFromHere(request)),
  )
  .get('/backstage/paper/:key{\\w+\\.\\w+}', serveFile)
  .get('/backstage', (context) => context.json(Object.fromEntries(actions)))
  .post('/backstage/:name', textLimit, async (context) => {
    const action = actions.get(context.req.param('name'))
    const incoming = context.env?.incoming
    if (!action) return context.text(`没有这个操作：${context.req.param('name')}`, 404)
    try {
      return sendJson(context, action.run(await context.req.json(), !incoming || isFromHere(incoming)) ?? null)
    } catch (failure) {
      return context.text((failure as Error).message, 400)
    }
  })

import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { cors } from 'hono/cors'
import { csrf } from 'hono/csrf'
import { actions, backstage } from './backstage'
import { answerCall, sendJson } from './call'
import { regions } from './regions'
import { timeOf } from './time'
import { openUploads, receiveUpload, serveUpload } from './uploads'
import { keepWorld, openWorld, saveSoon, startWorld } from './world'
import { demoPassword, demoWorld } from './worlds/demo'

export { connectPhone } from './pushes'

/** Calls are answered as soon as the file that answers them is there. */
import.meta.glob('./*-service/*.calls.ts', { eager: true })

const worlds: Record<string, () => void> = { demo: demoWorld }

backstage('world', '重新开始', { name: '世界，如 demo', time: '时间，可不填' }, ({ name, time }) => {
  const fill = worlds[name || 'demo']
  if (!fill) throw new Error(`没有这个世界：${name}`)
  startWorld(fill, time ? timeOf(time) : undefined)
})

/** Goes on with the world kept in `file`, or starts the demo world. Without a file nothing is kept. */
export function open(file?: string, fresh = !file) {
  openUploads(file, fresh)
  if (file && fresh) keepWorld(file)
  if (!file || fresh || !openWorld(file)) startWorld(demoWorld)
}

export const greeting = `演示账号 13800000001、13800000002、13800000003 (新用户)，密码 ${demoPassword}`

export const app = new Hono()
  .use('/api/*', cors())
  .use('/bucket/*', cors())
  .post('/api/*', answerCall)
  .get('/bucket/:table{(provinces|citys|areas)\\.json}', (context) => context.json(regions[context.req.param('table')]))
  .post('/bucket/', bodyLimit({ maxSize: 100 * 1024 * 1024 }), receiveUpload)
  .get('/bucket/:key{\\w+\\.\\w+}', serveUpload)
  .get('/bucket/*', serveStatic({ root: 'backend' }))
  .get('/qvmr-static/*', serveStatic({ root: 'backend' }))
  // Where invitations lead: the app opens as the inviter's guest.
  .get('/download/poster.html', (context) => context.redirect(`/#/pages/index/index${new URL(context.req.url).search}`))
  // Behind the scenes anyone can be signed in: another website open in the same browser must not come in here.
  .use('/backstage/*', csrf())
  .get('/backstage', (context) => context.json(Object.fromEntries(actions)))
  .post('/backstage/:name', async (context) => {
    const result = await actions.get(context.req.param('name'))?.run(await context.req.json())
    saveSoon()
    return sendJson(context, result ?? null)
  })

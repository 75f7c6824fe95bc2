/*
 * Measures one live under the load of a thousand chat connections for a minute. Bare sockets stand
 * for the phones, the first of them logs in and speaks, and one real browser watches and is
 * tapped. Four things run side by side: lines of chat, likes, taps in the room, and plain requests
 * from another page. They share a common length of `seconds`, and the figures are told once all of
 * them are done.
 */
import { build } from 'esbuild'
import { loadEnv } from 'vite'
import { WebSocket } from 'ws'
import type * as signing from '../../src/lib/sign'
import { expect, test } from '../bench/bench'
import { goLive, pictures } from './broadcast'

test.use({ world: 'communities' })

/** As the app signs its calls, with the settings of its build. */
async function signer() {
  // Outside of Vite `import.meta.env` doesn't exist, so its settings are put into the bundle as a
  // literal.
  const define = { 'import.meta.env': JSON.stringify(loadEnv('production', '.')) }
  const entryPoints = ['src/lib/sign.ts']
  const { outputFiles } = await build({ entryPoints, define, bundle: true, format: 'esm', write: false })
  // The bundle is kept in memory and imported from a data URL, so no file is left behind.
  const address = `data:text/javascript,${encodeURIComponent(outputFiles[0].text)}`
  return ((await import(address)) as typeof signing).signApi
}

const crowd = 1000
const seconds = 60
const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time))
/**
 * Sorts a copy, as numbers. Of 200 times it takes those at the places 100 and 198, and the last.
 * An empty list would give undefined.
 */
const figures = (times: number[]) => {
  const sorted = [...times].sort((a, b) => a - b)
  return `median ${sorted[sorted.length >> 1]} ms, 99 of 100 ${sorted[Math.floor(sorted.length * 0.99)]} ms, longest ${sorted.at(-1)} ms`
}

test('a thousand phones in one live, for a minute', async ({
  browser,
  page,
  address,
  backstage,
  signIn,
  longestWaits,
  tell,
}) => {
  test.setTimeout(300_000)
  const { token, id: userId } = (await backstage('login', { phone: '13800000002' })) as { token: string; id: number }
  const { liveId } = await goLive(browser, address, backstage)

  const signApi = await signer()

  // The signature is set by a callback, and the body is turned into text right after it. This
  // relies on `signApi` calling back before it returns; otherwise the request would go out
  // unsigned.
  async function call(name: string, fields: object) {
    const url = `${address}api/${name}`
    const body: { sign?: string } = { token, ...fields } as object
    signApi(url, body, (sign) => (body.sign = sign))
    return (await (await fetch(url, { method: 'POST', body: JSON.stringify(body) })).json()) as { data: string }
  }

  const late: number[] = []
  async function phone(place: number) {
    const socket = new WebSocket(`${address.replace('http', 'ws')}phone/chat`)
    // One message may carry several lines, so each match counts. The time in the text was written
    // by this same process, so both ends of the delay are read from one clock.
    socket.on('message', (message) => {
      for (const [, sent] of String(message).matchAll(/"content":"at (\d+)/g)) late.push(Date.now() - Number(sent))
    })
    await new Promise((resolve) => socket.on('open', resolve))
    socket.send(JSON.stringify({ id: '1', operation: 'join', groupId: liveId, key: String(place) }))
    return socket
  }
  const began = performance.now()
  const phones = []
  // Fifty rounds of 20 phones, each round waiting until its sockets are open, so that the thousand
  // don't all connect at once.
  for (let place = 0; place < crowd; place += 20)
    phones.push(...(await Promise.all(Array.from({ length: 20 }, (_, more) => phone(place + more)))))
  tell('all are there', `${Math.round(performance.now() - began)} ms`)

  // The first socket joined as a guest like the others. It logs in and joins once more, now as a
  // user who may speak.
  const [speaker] = phones
  const { data: userSig } = await call('push-service/im/getTencentImUserSig', {})
  speaker.send(JSON.stringify({ id: '2', operation: 'login', userId, userSig }))
  speaker.send(JSON.stringify({ id: '3', operation: 'join', groupId: liveId }))

  const watching = await browser.newContext()
  await signIn('13800000003', watching)
  const viewer = await watching.newPage()
  await viewer.goto(`${address}#/pages/livePlayer/wxLivePlayer?liveId=${liveId}`)
  // The load starts only when the picture is really playing.
  await expect.poll(() => pictures(viewer.locator('video'))).toBeGreaterThan(10)

  const likes: Promise<unknown>[] = []
  // From another process: this one is busy with its thousand phones.
  await page.goto(`${address}backstage`)
  // Not awaited yet: it measures while the loops below run. After each answer it rests 50 ms, so
  // it samples the server without adding much load.
  const waits = page.evaluate(
    async (end) => {
      const times: number[] = []
      while (Date.now() < end) {
        const began = performance.now()
        await (await fetch('/backstage', { cache: 'no-store' })).text()
        times.push(Math.round(performance.now() - began))
        await new Promise((resolve) => setTimeout(resolve, 50))
      }
      return times
    },
    Date.now() + seconds * 1000,
  )
  // By their places: looking for a button would keep the phone busy, too.
  const placeOf = async (label: string) => (await viewer.getByLabel(label).boundingBox())!
  const [hearts, goods] = [await placeOf('点赞'), await placeOf('商品')]
  const touch = ({ x, y }: { x: number; y: number }) => viewer.touchscreen.tap(x + 10, y + 10)
  // Also left running. A round takes at least a second: three likes, the goods opened, and half a
  // second later a tap near the top, outside of them.
  const taps = longestWaits(viewer, async () => {
    for (const end = Date.now() + seconds * 1000; Date.now() < end; await wait(500)) {
      for (let times = 0; times < 3; times++) await touch(hearts)
      await touch(goods)
      await wait(500)
      await touch({ x: 200, y: 60 })
    }
  })
  let count = 0
  // At most ten lines a second, so up to 600 in the minute; sending takes time as well.
  for (const end = Date.now() + seconds * 1000; Date.now() < end; await wait(100)) {
    const line = { id: `l${++count}`, operation: 'say', groupId: liveId, key: String(count), text: `at ${Date.now()}` }
    speaker.send(JSON.stringify(line))
    // Each phone sends its likes every five seconds, one after the other.
    const like = () => call('live-service/live/userSubmitPraiseNum', { liveId, num: 3 })
    // Twenty likes in each round of 100 ms, 5 ms apart. That makes 200 a second, or a thousand in
    // five seconds: one for each phone.
    for (let more = 0; more < crowd / 50; more++) likes.push(wait((more * 100) / (crowd / 50)).then(like))
  }
  await Promise.all(likes)
  // Leaves the last lines time to arrive before the sockets are cut.
  await wait(1000)
  phones.forEach((socket) => socket.terminate())
  tell('any other call', figures(await waits))
  const { paint, work } = await taps
  tell('a tap in the room', `${paint} ms at the longest, and the longest piece of work ${work} ms`)
  // Each line is due at every socket but the speaker's: 600 lines would make 599,400 arrivals.
  tell('a line arrives', `${figures(late)}, ${late.length} of ${count * (crowd - 1)}`)
})

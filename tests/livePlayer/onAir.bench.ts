/*
 * Measures how smooth and how prompt a live is when one machine films for an anchor and two
 * co-hosts while ten viewers watch. First it counts the pictures a second that reach a viewer,
 * with the beauty sliders at 0 and at 3. Then it times a sound from the anchor's microphone to the
 * viewer's phone. `quietRoom` makes the sound and `hears` waits for it; `watch` adds viewers that
 * cost no drawing.
 */
import type { Page } from '@playwright/test'
import { PeerConnection, Video } from 'node-datachannel'
import { test as bench } from '../bench/bench'
import { chromium } from '../chromium'
import { tap } from '../phone'
import { pictures } from './broadcast'
import { ask, coHostedLive, press, type Room } from './coHostedLive'

const test = bench.extend<Room>(coHostedLive)
test.use({
  world: 'live',
  launchOptions: {
    executablePath: chromium(),
    args: [
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      '--autoplay-policy=no-user-gesture-required',
    ],
  },
})

/**
 * Exists only inside the anchor's page, where `quietRoom` puts it on the window once the
 * microphone is asked for.
 */
declare const clap: () => number

/** The phone's microphone hears nothing until it is told to clap. */
function quietRoom() {
  const { mediaDevices } = navigator
  // Bound to its owner, since the browser's method refuses to run without it. Wishes without sound
  // still go there.
  const open = mediaDevices.getUserMedia.bind(mediaDevices)
  mediaDevices.getUserMedia = (wish) => {
    // A wish with sound gets the tone's stream alone, with no picture in it.
    if (!wish?.audio) return open(wish)
    const sound = new AudioContext()
    const [tone, volume, output] = [sound.createOscillator(), sound.createGain(), sound.createMediaStreamDestination()]
    // The tone runs from the start but is turned down to nothing, so a clap only has to raise the
    // volume.
    volume.gain.value = 0
    tone.connect(volume).connect(output)
    tone.start()
    const clap = () => {
      volume.gain.setValueAtTime(1, sound.currentTime)
      // A timer of a busy page may be late.
      volume.gain.setValueAtTime(0, sound.currentTime + 0.2)
      // The time of day rather than the page's own clock, so that it can be compared with the one
      // `hears` reads in another page.
      return Date.now()
    }
    Object.assign(window, { clap })
    return Promise.resolve(output.stream)
  }
}

/** When the anchor's sound comes out of this phone. */
const hears = (viewer: Page) =>
  viewer
    .locator('video')
    .first()
    .evaluate(
      (video: HTMLVideoElement) =>
        new Promise<number>((resolve) => {
          const sound = new AudioContext()
          const ear = sound.createAnalyser()
          ear.fftSize = 256
          sound.createMediaStreamSource(video.srcObject as MediaStream).connect(ear)
          const wave = new Float32Array(ear.fftSize)
          // Looks every 2 ms at the latest 256 samples. The first one beyond 0.05 counts as the
          // clap; anything weaker passes for silence.
          const listening = setInterval(() => {
            ear.getFloatTimeDomainData(wave)
            if (!wave.some((value) => Math.abs(value) > 0.05)) return
            clearInterval(listening)
            void sound.close()
            resolve(Date.now())
          }, 2)
        }),
    )

/** Takes the anchor's picture without showing it: each real phone does that work for itself. */
async function watch(address: string) {
  const peer = new PeerConnection('viewer', { iceServers: [] })
  const video = new Video('0', 'RecvOnly')
  video.addVP8Codec(96)
  const track = peer.addTrack(video)
  const isReady = new Promise<void>((resolve) =>
    peer.onGatheringStateChange((state) => void (state === 'complete' && resolve())),
  )
  peer.setLocalDescription('offer')
  // Offer and answer are exchanged in a single request, so the offer has to hold all of its
  // network candidates before it is sent.
  await isReady
  const answer = await fetch(address, { method: 'POST', body: peer.localDescription()!.sdp })
  peer.setRemoteDescription(await answer.text(), 'answer')
  return { peer, track }
}

const seconds = 10

test('an anchor, two co-hosts and ten viewers', async ({ page, enter, address, backstage, tell }) => {
  // The anchor's page is already open and isn't changed by this. It takes effect with the loads
  // further down, before the sound is measured.
  await page.addInitScript(quietRoom)
  const coHosts = [await enter('13800000002'), await enter('13800000003')]
  // The anchor's video comes first, so co-host 0 is waited for at place 1 and co-host 1 at place
  // 2. One is on the screen before the next one asks.
  for (const [at, coHost] of coHosts.entries()) {
    await ask(coHost)
    await press(page, '连麦')
    await tap(page, '连麦')
    await page
      .locator('video')
      .nth(at + 1)
      .waitFor()
    await page.mouse.click(200, 40)
  }
  const viewer = await enter()
  const { pushUrl } = (await backstage('anchor', { circleId: '3001', deed: 'comments' })) as { pushUrl: string }
  // Keeps the first three pieces of the path: /a/b/c becomes /a/b, which is then completed with
  // the server's address.
  const stream = new URL(pushUrl.split('/').slice(0, 3).join('/'), address).href
  // Nine without a screen, and the one in the browser makes ten.
  const crowd = await Promise.all(Array.from({ length: 9 }, () => watch(stream)))

  const room = page.url()
  for (const level of [0, 3]) {
    // The rooms' addresses differ only behind the #, which wouldn't load the page again; going
    // through an empty page does.
    await page.goto('about:blank')
    await page.goto(`${room}&showMakeUp=${JSON.stringify({ beauty: level, whiteness: level })}`)
    // Time for the room to come back with all three pictures before the counting starts.
    await page.waitForTimeout(8000)
    const videos = [0, 1, 2].map((place) => viewer.locator('video').nth(place))
    const before = await Promise.all(videos.map(pictures))
    await page.waitForTimeout(seconds * 1000)
    const after = await Promise.all(videos.map(pictures))
    // Counters run on from earlier, so only the difference counts: from 250 to 550 in ten seconds
    // is 30 a second.
    const rates = after.map((count, place) => Math.round((count - before[place]) / seconds))
    tell(
      `sliders at ${level}`,
      `${rates[0]} pictures a second of the anchor, ${rates.slice(1).join(' and ')} of the co-hosts`,
    )
  }

  const delays: number[] = []
  for (let count = 0; count < 5; count++) {
    // Listening starts a second before the clap and is awaited only after it, so that setting up
    // the ear isn't part of the delay.
    const heard = hears(viewer)
    await page.waitForTimeout(1000)
    const began = await page.evaluate(() => clap())
    delays.push((await heard) - began)
  }
  tell('from clap to sound', `${delays.sort((a, b) => a - b).join(', ')} ms`)
  crowd.forEach(({ peer }) => peer.close())
})

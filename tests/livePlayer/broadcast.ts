import type { Browser, Locator } from '@playwright/test'
import { build } from 'esbuild'
import type { Phone } from '../phone'
import type { sendStream } from '../../src/platform/liveStream'
import type { testPicture } from '../../src/platform/testPicture'

declare const live: { sendStream: typeof sendStream; testPicture: typeof testPicture }

const script = build({
  stdin: {
    contents: "export * from './src/platform/liveStream'; export * from './src/platform/testPicture'",
    resolveDir: process.cwd(),
  },
  globalName: 'live',
  bundle: true,
  write: false,
})

/** A community's owner goes live: a browser of its own sends the picture in the place of their phone. */
export async function goLive(browser: Browser, address: string, backstage: Phone['backstage'], circleId = '3001') {
  const play = (deed: string, value = '') =>
    backstage('anchor', { circleId, deed, value }) as Promise<{ liveId: number; pushUrl: string }>
  const { liveId, pushUrl } = await play('start')
  const phone = await browser.newPage()
  await phone.addScriptTag({ content: (await script).outputFiles[0].text })
  await phone.evaluate((url) => void live.sendStream(live.testPicture().media, url), new URL(pushUrl, address).href)
  return { liveId, play, phone }
}

/** How many pictures a live's player has shown so far. */
export const pictures = (player: Locator) =>
  player.evaluate((video: HTMLVideoElement) => video.getVideoPlaybackQuality().totalVideoFrames)

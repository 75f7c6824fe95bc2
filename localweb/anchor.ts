import { sendStream } from '../src/platform/liveStream'
import { testPicture } from '../src/platform/testPicture'
import { action, make, row, section } from './elements'
import { run } from './backstage'

const deeds = {
  开播: 'start',
  暂停: 'pause',
  继续: 'resume',
  手机断线: 'cut',
  '镜头开/关': 'camera',
  '声音开/关': 'sound',
  '评论开/关': 'comments',
  改标题: 'title',
  上架商品: 'goods',
  讲解下一件: 'explain',
  结束: 'end',
  封禁: 'ban',
}

let stop = () => {}

/** A film of the demo world; a test picture where the browser can't send one. */
async function picture() {
  const film: HTMLVideoElement & { captureStream?(): MediaStream } = document.createElement('video')
  if (!film.captureStream) return testPicture()
  Object.assign(film, { src: '/bucket/demo/videos/lesson3.mp4', loop: true, muted: true })
  await film.play()
  return { media: film.captureStream(), end: () => film.pause() }
}

async function send(address: string) {
  stop()
  const { media, end } = await picture()
  const close = sendStream(media, address)
  stop = () => {
    close()
    end()
    stop = () => {}
  }
}

/** Plays a community's owner who is live: this page sends a picture in the place of their phone. */
async function play(circleId: string, deed: string, value = '') {
  const answer = await run('anchor', { circleId, deed, value })
  if (!answer.ok) throw new Error(await answer.text())
  const { pushUrl, ...live } = await answer.json()
  if (deed === 'start' || deed === 'resume') await send(pushUrl)
  if (deed === 'cut' || !pushUrl) stop()
  return live as { liveId: number }
}

/** Whoever was away for too long begins anew. */
export const liveOf = (circleId: string) => play(circleId, 'resume').catch(() => play(circleId, 'start'))

export function anchorSection() {
  const circleId = make('input', { value: '3001' })
  const value = make('input', { placeholder: '标题或商品编号，可不填' })
  const result = make('pre')
  const show = (deed: string) =>
    play(circleId.value, deed, value.value).then(
      (live) => result.replaceChildren(JSON.stringify(live, null, 1)),
      ({ message }: Error) => result.replaceChildren(message),
    )

  const buttons = Object.entries(deeds).map(([title, deed]) => action(title, () => show(deed)))
  section('群主开播', false, row('社群编号', circleId), row('内容', value), ...buttons, result)
}

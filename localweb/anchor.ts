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

/** Plays a community's owner who is live: this page sends a moving picture and a tone in the place of their phone. */
export function anchorSection() {
  const circleId = make('input', { value: '3001' })
  const value = make('input', { placeholder: '标题或商品编号，可不填' })
  const result = make('pre')
  let stop = () => {}

  function send(address: string) {
    stop()
    const { media, end } = testPicture()
    const close = sendStream(media, address)
    stop = () => {
      close()
      end()
      stop = () => {}
    }
  }

  async function play(deed: string) {
    const answer = await run('anchor', { circleId: circleId.value, deed, value: value.value })
    if (!answer.ok) return result.replaceChildren(await answer.text())
    const { pushUrl, ...live } = await answer.json()
    result.replaceChildren(JSON.stringify(live, null, 1))
    if (deed === 'start' || deed === 'resume') send(pushUrl)
    if (deed === 'cut' || !pushUrl) stop()
  }

  const buttons = Object.entries(deeds).map(([title, deed]) => action(title, () => play(deed)))
  section('群主开播', false, row('社群编号', circleId), row('内容', value), ...buttons, result)
}

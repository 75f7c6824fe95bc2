import { backstage } from '../backstage'
import { circles } from '../circle-service/circles'
import { onSale } from '../goods-service/goods'
import { Refusal } from '../reply'
import { users } from '../user-service/users'
import { liveIn, type StoredLive } from './lives'
import {
  addGoods,
  allowComments,
  banLive,
  cutPush,
  endLive,
  explainGoods,
  pauseLive,
  renameLive,
  resumeLive,
  startLive,
  switchCamera,
  switchSound,
} from './steering'
import { pushUrl, streams } from './streams'

/** What the anchor's phone would do. `value` is a title, or the ids of goods. */
const deeds: Record<string, (live: StoredLive, value: string) => unknown> = {
  pause: pauseLive,
  resume: resumeLive,
  end: endLive,
  ban: banLive,
  cut: cutPush,
  camera: (live) => switchCamera(live, Boolean(live.isVideotape)),
  sound: (live) => switchSound(live, Boolean(live.isMuted)),
  comments: (live) => allowComments(live, Boolean(live.isComment)),
  title: renameLive,
  /** Without ids, all that the anchor's shop sells. */
  goods(live, value) {
    const own = onSale(users.existing(live.anchorUserId).shopId).map(({ id }) => id)
    addGoods(live, value ? value.split(',').map(Number) : own)
  },
  /** Without an id, the next one. */
  explain(live, value) {
    const next = live.goodsIds[(live.goodsIds.indexOf(live.explainedGoodsId) + 1) % live.goodsIds.length]
    explainGoods(live, Number(value) || next)
  },
}

/** Answers how things stand, and where the picture goes: the page beside the phone frame sends one there. */
backstage(
  'anchor',
  '群主开播',
  { circleId: '社群编号，如 3001', deed: `start、${Object.keys(deeds).join('、')}`, value: '标题或商品编号，可不填' },
  ({ circleId, deed, value = '' }) => {
    const circle = circles.existing(circleId)
    const { title, cover, ownerId } = circle
    if (deed === 'start')
      startLive(users.existing(ownerId), { circleId: circle.id, title: value || `${title}直播中`, cover })
    else if (!Object.hasOwn(deeds, deed)) throw new Refusal(`没有这个操作：${deed}`)
    const live = liveIn(circle)
    if (!live) throw new Refusal('该社群没有直播')
    if (deed !== 'start') deeds[deed](live, value)
    const { id, streamId, status } = live
    return { liveId: id, status, pushUrl: streamId ? pushUrl(streams.existing(streamId)) : '' }
  },
)

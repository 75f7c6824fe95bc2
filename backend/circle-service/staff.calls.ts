import { backstage } from '../backstage'
import { lives } from '../live-service/lives'
import { hour, now } from '../world'
import { circles } from './circles'

backstage(
  'circlePromotion',
  '社群推广',
  { circleId: '社群编号，如 3001', hours: '还有几小时到期；0 为已结束' },
  ({ circleId, hours }) => {
    circles.existing(circleId).promotion = { orderId: 1, endTime: now() + Number(hours) * hour }
  },
)

backstage(
  'circleLive',
  '群主开播',
  { circleId: '社群编号，如 3001', state: '1 开播，0 结束' },
  ({ circleId, state }) => {
    const circle = circles.existing(circleId)
    lives.rows.filter((live) => live.circleId === circle.id).forEach((live) => (live.endTime ||= now()))
    if (Number(state)) {
      const { title, cover } = circle
      lives.add({ circleId: circle.id, title: `${title}直播中`, cover, createTime: now(), endTime: 0 })
    }
  },
)

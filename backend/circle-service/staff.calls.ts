/*
 * Adds a backstage action that sets a community's promotion to end the given number of hours from
 * now.
 */
import { backstage } from '../backstage'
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

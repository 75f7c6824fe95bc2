import { backstage } from '../backstage'
import { lives } from '../live-service/lives'
import { userWithPhone } from '../user-service/users'
import { now } from '../world'
import { circles, enter, memberIn, members } from './circles'

backstage(
  'circle',
  '修改社群',
  { circleId: '社群编号，如 3001', change: '改动 (JSON)，如 {"isShutupStatus":1}' },
  ({ circleId, change }) => void Object.assign(circles.existing(circleId), JSON.parse(change)),
)

backstage(
  'circleMember',
  '社群成员',
  { circleId: '社群编号，如 3001', phone: '手机号', role: '成员、管理员，或移出' },
  ({ circleId, phone, role }) => {
    const circle = circles.existing(circleId)
    const user = userWithPhone(phone)!
    enter(circle, user)
    const member = memberIn(circle, user)!
    if (role === '移出') members.remove(member)
    else member.type = role === '管理员' ? 3 : 2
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

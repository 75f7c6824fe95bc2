/*
 * Lets an owner of at least vip level 2 draw random winners among the community's members. Each
 * win is stored with its time, and a later draw of type 0 reads those rows to leave out whoever
 * won within a day. The refusals come before the first win is written; the result then goes into
 * the chat as one message of type 8 and back to the owner.
 */
import { circleLuckDraw, getLuckDrawFaceList } from '@/api/circle-service'
import type { CircleLuckDraw } from '@/api/records/circleMessage'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { masked } from '../user-service/cards'
import { users } from '../user-service/users'
import { day, now, table } from '../world'
import { circleFor, membersOf } from './circles'
import { messages } from './messages'

const wins = table<{ id: number; circleId: number; userId: number; time: number }>('circleWins')

answerUser(getLuckDrawFaceList, ({ circleId }, user) =>
  membersOf(circleFor(user, circleId, 'owner')).map(({ userId }) => ({ face: users.existing(userId).face })),
)

answerUser(circleLuckDraw, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'owner')
  if (user.vipLevel < 2) throw new Refusal('铂金或以上会员即可使用幸运抽奖')
  const { ranking, winNumber, type } = checked(fields, {
    ranking: is.text('奖项名称', 140),
    winNumber: is.whole('中奖人数', 1, 30),
    type: is.oneOf([0, 1]),
  })
  const everyone = membersOf(circle)
  if (winNumber > everyone.length) throw new Refusal('中奖人数不能大于群人数')
  const recent = wins.where('circleId', circle.id).filter(({ time }) => time > now() - day)
  // Type 1 takes recent winners too. With five members of whom four have just won, type 0 leaves a
  // pot of one.
  const pot = type === 1 ? everyone : everyone.filter(({ userId }) => !recent.some((win) => win.userId === userId))
  if (winNumber > pot.length) throw new Refusal(`24小时内未中奖的群员只剩${pot.length}人`)

  const winUserlist = Array.from({ length: winNumber }, () => {
    // Splicing takes the winner out of the pot, so nobody wins twice in one draw; the size check
    // above keeps the pot from running dry.
    const [{ userId }] = pot.splice(Math.floor(Math.random() * pot.length), 1)
    wins.add({ circleId: circle.id, userId, time: now() })
    const { face, name: userName, phone } = users.existing(userId)
    return { face, userName, phone: masked(phone) }
  })
  const content = JSON.stringify({ ranking: `${ranking}等奖`, winUserlist } satisfies CircleLuckDraw)
  messages.add({ circleId: circle.id, userId: user.id, type: 8, content, createTime: now() })
  return winUserlist.map((winner) => ({ ...winner, ranking, winNumber }))
})

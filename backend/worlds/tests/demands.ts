import { demandComments, newDemand } from '../../circle-service/demands'
import { now } from '../../world'
import communities from './communities'

/** The first community talks about a long demand with a file, and about a rich one, which is short. */
export default function () {
  communities()
  const demand = { circleId: 3001, userId: 1001, time: now() }
  const { id: aboutId } = newDemand({
    ...demand,
    title: '找包装',
    content: `要求：\n${'再生纸，单色印刷。\n'.repeat(60)}就这些。`,
    files: [{ url: 'bucket://demo/files/packaging.pdf', fileName: '说明', fileFormat: 'pdf' }],
  })
  newDemand({
    ...demand,
    title: '找木作',
    content: '十二家茶室',
    article: { html: '<p>先做一家样板店</p>', cover: '' },
  })
  const comment = { aboutId, time: now(), callUserId: 0 }
  const { id: commentId } = demandComments.add({ ...comment, userId: 1002, content: '纸有多重？', commentId: 0 })
  demandComments.add({ ...comment, userId: 1001, content: '1200 克。', commentId, callUserId: 1002 })
}

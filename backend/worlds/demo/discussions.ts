/*
 * Puts the shelf on sale in shop 2001, then fills a post of user 1001 with talk. The comments go
 * in first, because the replies need the ids these get: a long conversation hangs on the last
 * comment, and two short ones on comments picked by position. Ages are in hours and fall from
 * comment to reply, which keeps every reply younger than the comment it belongs to.
 */
import { toCents } from '@/lib/money'
import { journalComments, journals } from '../../user-service/journal'
import { hour, now } from '../../world'
import { putOnSale } from '../goods'

export const after = ['journals', 'shops']

/** The talk under the latest post of the first user; the last comment starts a longer one. */
const comments: [userId: number, text: string][] = [
  [1008, '火候低五度是怎么控制的？锅还是那口老锅吗？'],
  [1005, '上次带回去的那盒，爸妈两天就喝完了。'],
  [1013, '照片里的杯子好看，店里有吗？'],
  [1009, '需要茶席布的话找我，蓝染的正好配。'],
  [1010, '闻香识茶，佩服。'],
  [1017, '下午开会走不开，帮我留一泡。'],
  [1018, '🍵🍵🍵'],
  [1019, '这个光线，手机拍的？'],
  [1020, '跑完步过去，正好口渴。'],
  [1021, '请问可以寄到成都吗？'],
  [1022, '“香气更稳”四个字，行家。'],
  [1023, '想带孩子来看炒茶，有体验课吗？'],
  [1024, '礼盒的设计还是去年那版？我可以帮忙改改。'],
  [1025, '我们小院的茶也该续上了，明天来取。'],
  [1026, '降噪耳机一戴，茶一泡，一下午就过去了。'],
  [1027, '新烤的桂花酥，下午一起带来。'],
  [1028, '今年雨水多，能有这个品质不容易。'],
  [1029, '已下单两盒，送客户。'],
  [1030, '第一次喝龙井，应该用多少度的水？'],
  [1031, '昨天路过没敢进去，今天一定来。'],
  [1032, '收藏了，周末去龙井村走一走。'],
  [1002, '周六我带相机来，给大家拍茶席。有想一起拍的吗？'],
]

/** One answers the other: who to whom, if to anybody. */
const replies: [userId: number, text: string, callUserId?: number][] = [
  [1001, '太好了！我把靠窗的位置留出来。'],
  [1003, '我报名，可以带汉服吗？'],
  [1002, '当然可以，浅色更好拍。', 1003],
  [1004, '咖啡杯能入镜吗？'],
  [1001, '能，茶咖实验正好缺照片。', 1004],
  [1007, '几点开始？我上午有晨练。'],
  [1002, '下午两点，光最柔的时候。', 1007],
  [1007, '那正好，收拾一下就过来。', 1002],
  [1011, '我负责烧水，顺便学拍照。'],
  [1015, '带一束大丽花来，摆在茶席上。'],
  [1001, '花瓶我准备好。', 1015],
  [1016, '协会有几位老师也想来，方便吗？'],
  [1001, '欢迎，最多再坐六位。', 1016],
  [1016, '那就六位，我来统计。', 1001],
  [1019, '需要第二机位的话叫我。'],
  [1002, '求之不得，你拍动的，我拍静的。', 1019],
  [1019, '一言为定。', 1002],
  [1012, '刚下山，周六能赶上。'],
  [1020, '膝盖还没好，坐着喝茶正合适。'],
  [1012, '哈哈，坐我旁边。', 1020],
  [1025, '小院的两位客人问能不能一起来。'],
  [1001, '可以，请他们直接到茶室。', 1025],
  [1027, '点心包在我身上，少糖的。'],
  [1022, '老夫来写个“茶”字当背景。'],
  [1002, '这张一定要放大挂起来！', 1022],
]

/** What fills the tea shop's shelves, each with its picture's number and price. */
const shelf: [image: number, title: string, price: number][] = [
  [1, '雨前龙井 100g 罐装', 168],
  [1, '九曲红梅 工夫红茶 150g', 128],
  [1, '安吉白茶 明前一级 125g', 198],
  [1, '桂花龙井 当季窨制 80g', 88],
  [4, '青瓷公道杯 手工拉坯', 98],
  [4, '主人杯 冰裂釉 单只', 158],
  [4, '旅行茶具 一壶两杯 布袋装', 138],
  [2, '洋槐蜜 500g', 69],
  [2, '桂花蜜 250g 小瓶', 45],
  [3, '节气茶单 明信片一套', 36],
  [6, '茶席布 亚麻 30×180cm', 79],
  [10, '竹制茶则茶针 两件套', 48],
  [11, '白茶香薰蜡烛 180g', 118],
  [9, '茶点礼盒 绿豆糕与桂花酥', 58],
]

export default function () {
  // The higher original price is rounded to a whole amount before the conversion: 168 gives 201.6,
  // so 202. Sales are spread by a remainder below 90: 0, 37, 74, then 21.
  shelf.forEach(([image, title, price], place) =>
    putOnSale({
      shopId: 2001,
      title,
      coverImage: `bucket://demo/goods/${image}.jpg`,
      preferentialPrice: toCents(price),
      originalPrice: toCents(Math.round(price * 1.2)),
      salesNum: (place * 37) % 90,
    }),
  )

  // Takes the first match in the order of rows, without comparing times.
  const post = journals.rows.find(({ userId }) => userId === 1001)
  // The shelf is already filled at this point, so a missing post costs only the talk.
  if (!post) return
  const say = (userId: number, content: string, hoursAgo: number, commentId = 0, callUserId = 0) =>
    journalComments.add({ aboutId: post.id, userId, content, time: now() - hoursAgo * hour, commentId, callUserId })
  // The 22 comments run from 1.4 hours ago to 0.35, and said keeps them in the order of the table.
  const said = comments.map(([userId, text], place) => say(userId, text, 1.4 - place / 20))
  const invitation = said[said.length - 1]
  // The 25 replies go from 0.3 hours ago to 0.06. A row without callUserId passes undefined, which
  // say turns into 0.
  replies.forEach(([userId, text, callUserId], place) =>
    say(userId, text, 0.3 - place / 100, invitation.id, callUserId),
  )
  // Position 2 is the question of user 1013 about the cups. Rows inserted above it in comments
  // would move this answer to another one.
  say(1001, '有的，青瓷的那款，店里就能看到。', 0.5, said[2].id, 1013)
  // Position 18 is user 1030 asking about the water, half an hour ago; all three answers are dated
  // 0.2 hours ago. Without as const the pairs would be arrays of mixed type, and userId and text
  // would not fit say.
  for (const [userId, text] of [
    [1001, '80 到 85 度，先温杯。'],
    [1022, '水开后放两分钟，刚好。'],
    [1030, '学到了，谢谢两位！'],
  ] as const)
    say(userId, text, 0.2, said[18].id)
}

/*
 * Gives user 1001 a post with a question and three replies, and a shop whose 21 goods are just
 * enough to need a second page.
 */
import { toCents } from '@/lib/money'
import { newShop } from '../../shop-service/shops'
import { journalComments, journals } from '../../user-service/journal'
import { hour, now } from '../../world'
import { putOnSale } from '../goods'

const picture = 'bucket://demo/photos/coffee.jpg'
const price = toCents(89)

/** The first user's post with a short talk under it, and a shop with one item more than a page holds. */
export default function () {
  const { id: aboutId } = journals.add({
    userId: 1001,
    content: '今天的第一锅茶出来了。',
    images: [picture],
    video: '',
    addressName: '',
    time: now() - hour,
    goodsIds: [],
  })
  // Returns the new comment's id for replies to refer to. With the defaults of 0 it stands
  // directly under the post and addresses nobody.
  const say = (userId: number, content: string, commentId = 0, callUserId = 0) =>
    journalComments.add({ aboutId, userId, content, commentId, callUserId, time: now() - hour / 2 }).id
  const question = say(1003, '下午开门吗？')
  say(1001, '两点开门。', question, 1003)
  say(1003, '那我两点到。', question, 1001)
  // Belongs to the same question but calls no user, unlike the two replies before it.
  say(1001, '等你。', question)
  newShop({ id: 2001, userId: 1001, shopName: '岚山茶业', logo: picture })
  // Ids run from 200101 to 200121.
  for (let count = 1; count <= 21; count++) {
    const prices = { preferentialPrice: price, originalPrice: price }
    putOnSale({ ...prices, id: 200100 + count, shopId: 2001, title: `${count}号茶`, coverImage: picture })
  }
}

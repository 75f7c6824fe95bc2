/*
 * Brings the records of a kept world into the shapes that the services now use, changing them in
 * place. Each step first looks for a trace of the old shape and removes or fills it, so a renewed
 * world passes through unchanged. Prices and likes share one such trace, the counts on the users.
 */
import { toCents } from '@/lib/money'
import { goods } from '../goods-service/goods'
import { plainShop, shops } from '../shop-service/shops'
import { journalLikes, journals } from '../user-service/journal'
import { cardLikes, collectedCards } from '../user-service/relations'
import { users, type User } from '../user-service/users'
import { table } from '../world'
import { plainGoods } from './plainGoods'

type FormerUser = User & { praiseNum?: number; collectNum?: number }
type FormerJournal = { id: number; praisedBy?: number[] }
type FormerComment = { id: number; journalId?: number }
type FormerMarks = { id: number; userId: number; objUserId: number }

export function renewShapes() {
  // Must come first: plainGoods gets a copy of the item, whose prices have to be in cents by then.
  renewPricesAndLikes()
  // Goods had nothing to choose from, shops no address.
  for (const item of goods.rows) if (!item.skus) Object.assign(item, plainGoods({ ...item }))
  // The shop's own values are spread last, so the defaults fill only what it lacks.
  for (const shop of shops.rows) if (!shop.shopClassifyId) Object.assign(shop, { ...plainShop, ...shop })
  // Comments had no replies.
  for (const comment of table<FormerComment>('journalComments').rows) {
    // Without this check a second run would overwrite aboutId with undefined and turn replies into
    // plain comments.
    if (comment.journalId) Object.assign(comment, { aboutId: comment.journalId, commentId: 0, callUserId: 0 })
    delete comment.journalId
  }
}

/** Worlds were kept with prices in yuan, and with likes in the records themselves. */
function renewPricesAndLikes() {
  // Prices don't show their unit, so the old counts on users decide for them too. They are deleted
  // at the end, which keeps 1990 cents from becoming 199000 at the next start.
  const former = users.rows.filter((user: FormerUser) => user.praiseNum !== undefined)
  if (!former.length) return
  for (const item of goods.rows) {
    item.preferentialPrice = toCents(item.preferentialPrice as number)
    item.originalPrice = toCents(item.originalPrice as number)
  }
  for (const journal of journals.rows as readonly FormerJournal[]) {
    journal.praisedBy?.forEach((id) => journalLikes.add(journal, { id }))
    delete journal.praisedBy
  }
  for (const [name, marks, count] of [
    ['cardPraises', cardLikes, 'praiseNum'],
    ['cardCollections', collectedCards, 'collectNum'],
  ] as const) {
    table<FormerMarks>(name).rows.forEach(({ objUserId, userId }) => marks.add({ id: objUserId }, { id: userId }))
    for (const user of former as FormerUser[]) {
      // Named marks are added before this, since only the rest belongs to strangers: a praiseNum
      // of 20 with one named like leaves 19.
      marks.addStrangers(user, user[count]! - marks.count(user))
      delete user[count]
    }
  }
}

import type { Journal, JournalJoin } from '@/api/records/journal'
import { delJournal, editPraiseUserJournal, getJournalList } from '@/api/user-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { goods, pricesOf } from '../goods-service/goods'
import { page, Refusal } from '../reply'
import { timeAgo } from '../time'
import { day, now } from '../world'
import { journalComments, journals, type StoredJournal } from './journal'
import { users, type User } from './users'

/** How many days back friends may read, by the author's `logViewRange`. */
const viewRange = [Infinity, 3, 183, 365]

answerUser(getJournalList, ({ seeUserId, toPage }, viewer) => {
  const author = users.get(seeUserId)
  const oldest = author && author.id !== viewer.id ? now() - viewRange[author.logViewRange] * day : -Infinity
  const seen = journals.rows
    .filter(({ userId, time }) => userId === author?.id && time > oldest)
    .sort((a, b) => b.time - a.time)
  return page(seen, toPage, (journal) => shownJournal(journal, viewer))
})

answerUser(delJournal, ({ journalId }, user) => {
  const journal = journals.existing(journalId)
  if (journal.userId !== user.id) throw new Refusal('只能删除自己的日志')
  journals.remove(journal)
})

answerUser(editPraiseUserJournal, (fields, user) => {
  const { type } = checked(fields, { type: is.oneOf([0, 1]) })
  const journal = journals.existing(fields.journalId)
  journal.praisedBy = journal.praisedBy.filter((id) => id !== user.id)
  if (type === 0) journal.praisedBy.push(user.id)
})

function shownJournal(journal: StoredJournal, viewer: User): Journal {
  const { id, userId, content, images, video, addressName, time, goodsIds, praisedBy } = journal
  const author = users.get(userId)!
  return {
    ...{ id, userId, content, addressName },
    name: author.name,
    cover: author.face,
    imagesList: images,
    videoMap: video ? { url: video } : null,
    releaseTime: timeAgo(time),
    praiseNum: praisedBy.length,
    isPraise: praisedBy.includes(viewer.id) ? 1 : 0,
    commentNum: journalComments.rows.filter(({ journalId }) => journalId === id).length,
    journalJoinVos: goodsIds.flatMap(linkedGoods),
  }
}

/** Nothing for goods that are gone. */
function linkedGoods(objId: number): JournalJoin[] {
  const linked = goods.get(objId)
  if (!linked) return []
  const { shopId, title, coverImage: cover } = linked
  return [{ objId, shopId, title, cover, ...pricesOf(linked) }]
}

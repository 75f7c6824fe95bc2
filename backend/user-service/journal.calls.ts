import type { Journal, JournalJoin } from '@/api/records/journal'
import { delJournal, editPraiseUserJournal, getJournalList } from '@/api/user-service'
import { answerUser } from '../call'
import { goods, pricesOf } from '../goods-service/goods'
import { page, Refusal } from '../reply'
import { timeAgo } from '../time'
import { day, now } from '../world'
import { journalComments, journalLikes, journals, type StoredJournal } from './journal'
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
  journalLikes.edit(journals.existing(fields.journalId), user, fields)
})

function shownJournal(journal: StoredJournal, viewer: User): Journal {
  const { id, userId, content, images, video, addressName, time, goodsIds } = journal
  const author = users.get(userId)!
  return {
    ...{ id, userId, content, addressName },
    name: author.name,
    cover: author.face,
    imagesList: images,
    videoMap: video ? { url: video } : null,
    releaseTime: timeAgo(time),
    praiseNum: journalLikes.count(journal),
    isPraise: journalLikes.has(journal, viewer),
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

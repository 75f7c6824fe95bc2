/*
 * Answers the calls for writing, reading, liking and discussing journals. New entries go to
 * journalReview, while likes and comments are kept by journalLikes and journalComments. Calls that
 * start from a journal id get the entry through readableJournal, so whether this viewer may read
 * it is settled before anything is shown or changed; deleting checks the author instead.
 */
import type { Journal } from '@/api/records/journal'
import {
  addJournal,
  addUserJournalComment,
  delJournal,
  delUserJournalComment,
  editPraiseUserJournal,
  editPraiseUserJournalComment,
  getJournalInfo,
  getJournalList,
  getUserJournalComment,
  getUserJournalCommentReplie,
} from '@/api/user-service'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { linkedGoods, links, soldBy } from '../goods-service/linkedGoods'
import { page, Refusal, Reply } from '../reply'
import { isSentBefore } from '../sentBefore'
import { timeAgo } from '../time'
import { now } from '../world'
import {
  isReadable,
  journalComments,
  journalLikes,
  journalReview,
  journals,
  readableJournal,
  type StoredJournal,
} from './journal'
import { users, type User } from './users'

answerUser(addJournal, (fields, user) => {
  const { content, imgs, video, addressName, joinTypeJson } = checked(fields, {
    content: is.encoded(is.words('日志内容', 10_000)),
    imgs: is.optional(is.joined(is.file, 9), []),
    video: is.optional(is.video),
    addressName: is.optional(is.text('所在位置', 200)),
    joinTypeJson: links,
  })
  // Without pictures imgs is an empty list, so its length can be read here.
  if (imgs.length && video) throw new Refusal('不能同时上传图片和视频')
  const goodsIds = soldBy(user, joinTypeJson)
  const journal = { userId: user.id, content, images: imgs, video, addressName, goodsIds }
  // Entries waiting for review are compared too, or a repeat sent in the meantime would be
  // published as a second one.
  const own = [...journals.where('userId', user.id), ...journalReview.waitingOf(user)]
  // The time is added only for publishing. It differs with each attempt, so it stays out of what
  // is compared.
  if (!isSentBefore(own, journal)) journalReview.publish({ ...journal, time: now() })
})

answerUser(getJournalList, ({ seeUserId, toPage }, viewer) => {
  const author = users.existing(seeUserId)
  // The reversal has to come before the sort, which keeps the order of equal times: A and B stored
  // in the same moment come out as B, A.
  const seen = journals
    .where('userId', author.id)
    .filter((journal) => isReadable(journal, viewer))
    // Of those from one moment, too, the latest comes first.
    .reverse()
    .sort((a, b) => b.time - a.time)
  return page(seen, toPage, (journal) => shownJournal(journal, viewer))
})

answer(getJournalInfo, ({ journalId }, viewer) => shownJournal(readableJournal(journalId, viewer), viewer))

answerUser(delJournal, ({ journalId }, user) => {
  const journal = journals.existing(journalId)
  if (journal.userId !== user.id) throw new Refusal('只能删除自己的日志')
  // The comments are deleted along with their entry, since they are reached through it.
  journals.remove(journal)
  journalComments.deleteAll(journal)
})

answerUser(editPraiseUserJournal, (fields, user) => {
  journalLikes.edit(readableJournal(fields.journalId, user), user, fields)
})

answer(getUserJournalComment, ({ journalId, toPage }, viewer) =>
  journalComments.list(readableJournal(journalId, viewer), toPage, viewer),
)

answer(getUserJournalCommentReplie, ({ journalId, journalCommentId, toPage }, viewer) => {
  const { comment, replies } = journalComments.replies(
    readableJournal(journalId, viewer),
    journalCommentId,
    toPage,
    viewer,
  )
  // Only the names change for this call. The extra of the paged replies is handed on, or the
  // caller would lose what the page tells beyond its rows.
  return new Reply({ userJournalComment: comment, journalCommentReplies: replies.data }, replies.extra)
})

// The comment's id is passed on as commentId, the name that write takes.
answerUser(addUserJournalComment, ({ journalId, content, journalCommentId: commentId, callUserId }, user) =>
  journalComments.write(readableJournal(journalId, user), user, { content, commentId, callUserId }),
)

answerUser(delUserJournalComment, ({ journalCommentId }, user) => journalComments.delete(journalCommentId, user))

answerUser(editPraiseUserJournalComment, (fields, user) => {
  // Called for its refusal alone, as the result isn't used: nobody likes a comment under a journal
  // they can't read.
  readableJournal(journalComments.existing(fields.journalCommentId).aboutId, user)
  journalComments.like(fields.journalCommentId, user, fields)
})

/**
 * Name and face come from the author's present record, so older entries follow a change of either.
 * Without a viewer, isPraise is asked for undefined.
 */
function shownJournal(journal: StoredJournal, viewer?: User): Journal {
  const { id, userId, content, images, video, addressName, time, goodsIds } = journal
  const author = users.existing(userId)
  return {
    id,
    userId,
    content,
    addressName,
    name: author.name,
    cover: author.face,
    imagesList: images,
    videoMap: video ? { url: video } : null,
    releaseTime: timeAgo(time),
    praiseNum: journalLikes.count(journal),
    isPraise: journalLikes.has(journal, viewer),
    commentNum: journalComments.count(journal),
    journalJoinVos: goodsIds.flatMap(linkedGoods),
  }
}

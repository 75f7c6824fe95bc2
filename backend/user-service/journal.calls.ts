import type { Journal, JournalJoin } from '@/api/records/journal'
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
import { checked, is, type Check } from '../checks'
import { goods, pricesOf } from '../goods-service/goods'
import { page, Refusal, Reply } from '../reply'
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

/** Blanks are a text, too. */
const words: Check<string> = (value) => {
  if (typeof value !== 'string' || !value) throw new Refusal('请填写日志内容')
  if (value.length > 10_000) throw new Refusal('日志内容最多10000个字')
  return value
}

answerUser(addJournal, (fields, user) => {
  const { content, imgs, video, addressName, joinTypeJson } = checked(fields, {
    content: is.encoded(words),
    imgs: is.optional(is.joined(is.file, 9), []),
    video: is.optional(is.file),
    addressName: is.optional(is.text('所在位置', 200)),
    joinTypeJson: is.optional(is.json(is.list(is.record({ objId: is.id }))), []),
  })
  if (imgs.length && video) throw new Refusal('不能同时上传图片和视频')
  const goodsIds = joinTypeJson.map(({ objId }) => objId).filter((id) => isSoldBy(user, id))
  journalReview.publish({ userId: user.id, content, images: imgs, video, addressName, goodsIds, time: now() })
})

function isSoldBy({ shopId }: User, goodsId: number) {
  const item = goods.get(goodsId)
  return Boolean(shopId && item?.shopId === shopId && item.isOnSale)
}

answerUser(getJournalList, ({ seeUserId, toPage }, viewer) => {
  const seen = journals.rows
    .filter((journal) => journal.userId === Number(seeUserId) && isReadable(journal, viewer))
    .sort((a, b) => b.time - a.time)
  return page(seen, toPage, (journal) => shownJournal(journal, viewer))
})

answer(getJournalInfo, ({ journalId }, viewer) => shownJournal(readableJournal(journalId, viewer), viewer))

answerUser(delJournal, ({ journalId }, user) => {
  const journal = journals.existing(journalId)
  if (journal.userId !== user.id) throw new Refusal('只能删除自己的日志')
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
  return new Reply({ userJournalComment: comment, journalCommentReplies: replies.data }, replies.extra)
})

answerUser(addUserJournalComment, ({ journalId, content, journalCommentId: commentId, callUserId }, user) =>
  journalComments.write(readableJournal(journalId, user), user, { content, commentId, callUserId }),
)

answerUser(delUserJournalComment, ({ journalCommentId }, user) => journalComments.delete(journalCommentId, user))

answerUser(editPraiseUserJournalComment, (fields, user) => {
  readableJournal(journalComments.existing(fields.journalCommentId).aboutId, user)
  journalComments.like(fields.journalCommentId, user, fields)
})

function shownJournal(journal: StoredJournal, viewer?: User): Journal {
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
    commentNum: journalComments.count(journal),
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

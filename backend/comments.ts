import type { Id } from '@/api/records/user'
import type { JournalComment, JournalReply } from '@/api/records/journal'
import type { TakeBack } from '@/api/records/common'
import { checked, is } from './checks'
import { marks } from './marks'
import { page, Refusal } from './reply'
import { isSentBefore } from './sentBefore'
import { timeAgo } from './time'
import { users, type User } from './user-service/users'
import { now, table } from './world'

interface StoredComment {
  id: number
  /** What is talked about: a post, a demand. */
  aboutId: number
  userId: number
  content: string
  time: number
  /** The comment that this one replies to; 0: it is none's reply. */
  commentId: number
  /** The person it addresses; 0: nobody. */
  callUserId: number
}

type About = { id: number }

interface Written {
  content: string
  commentId?: Id
  callUserId?: Id
}

const none = is.optional(is.id, 0)

/**
 * What people say about the records of a table, and their replies to each other. The latest comment comes first, so
 * that its writer sees it; replies read on as a talk does. `journalComments.write(journal, user, fields)` adds one.
 */
export function comments(name: string) {
  const all = table<StoredComment>(name, '该评论已被删除')
  const likes = marks(`${name}Likes`)

  const inOrder = (a: StoredComment, b: StoredComment) => a.time - b.time || a.id - b.id
  const commentsOn = (about: About) => all.where('aboutId', about.id).filter(({ commentId }) => !commentId)
  const repliesTo = (comment: StoredComment) => all.where('commentId', comment.id).sort(inOrder)

  /** A comment on this very record, not a reply. */
  function existing(about: About, id: Id) {
    const comment = all.existing(id)
    if (comment.aboutId !== about.id || comment.commentId) throw new Refusal('该评论已被删除')
    return comment
  }

  function basics(comment: StoredComment, viewer?: User) {
    const { id, userId, content } = comment
    const { name, face } = users.existing(userId)
    return { id, userId, name, face, content, isPraise: likes.has(comment, viewer), praiseNum: likes.count(comment) }
  }

  const shownReply = (reply: StoredComment, viewer?: User): JournalReply => ({
    ...basics(reply, viewer),
    callUserId: reply.callUserId,
    callUserName: users.get(reply.callUserId)?.name,
    releaseTime: timeAgo(reply.time),
  })

  function shown(comment: StoredComment, viewer?: User): JournalComment {
    const replies = repliesTo(comment)
    return {
      ...basics(comment, viewer),
      createTime: timeAgo(comment.time),
      commentNum: replies.length,
      commentReplyNum: replies.length,
      commentReplys: replies.slice(0, 2).map((reply) => shownReply(reply, viewer)),
    }
  }

  return {
    existing: all.existing,
    add: (comment: Omit<StoredComment, 'id'>) => all.add(comment),
    write(about: About, user: User, fields: Written) {
      const comment = checked(fields, { content: is.text('评论', 800), commentId: none, callUserId: none })
      if (comment.commentId) existing(about, comment.commentId)
      if (comment.callUserId) users.existing(comment.callUserId)
      const written = { ...comment, aboutId: about.id, userId: user.id }
      const latest = all.where('aboutId', about.id).filter(({ userId }) => userId === user.id)
      if (!isSentBefore(latest.slice(-1), written)) all.add({ ...written, time: now() })
    },
    /** Replies are deleted, too, by their own id. */
    delete(id: Id, user: User) {
      const comment = all.existing(id)
      if (comment.userId !== user.id) throw new Refusal('只能删除自己的评论')
      repliesTo(comment).forEach(all.remove)
      all.remove(comment)
    },
    /** For when the record itself goes. From the end, nothing moves up. */
    deleteAll: (about: About) => all.where('aboutId', about.id).reverse().forEach(all.remove),
    like: (id: Id, user: User, fields: { type: TakeBack }) => likes.edit(all.existing(id), user, fields),

    count: (about: About) => commentsOn(about).length,
    list: (about: About, toPage: number, viewer?: User) =>
      page(commentsOn(about).sort(inOrder).reverse(), toPage, (row) => shown(row, viewer)),
    /** One page of the replies to a comment, which comes along unless it is gone. */
    replies(about: About, commentId: Id, toPage: number, viewer?: User) {
      const comment = all.get(commentId)
      const isThere = comment?.aboutId === about.id && !comment.commentId
      return {
        comment: isThere ? shown(comment, viewer) : undefined,
        replies: page(isThere ? repliesTo(comment) : [], toPage, (row) => shownReply(row, viewer)),
      }
    },
  }
}

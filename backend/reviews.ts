import { backstage } from './backstage'
import { plain } from './changes'
import { systemMessages, tellUser } from './common-service/systemMessages'
import { Refusal } from './reply'
import { existingUser, type User } from './user-service/users'
import { table, type Table } from './world'

/** Whose next publication waits for a review, by user id. */
const watched = table<{ id: number }>('watchedAuthors')

/** What waits. It lies here, so that no list has to leave it out. */
const held = table<{ id: number; userId: number; kind: string; row: { id: number }; noticeId: number }>('heldBack')

const kinds = new Map<string, (row: { id: number }) => unknown>()

interface Kind<Row> {
  /** As "日志". */
  name: string
  authorOf(row: Row): number
  /** The page that shows it to its author meanwhile. */
  pageOf(row: Row): string
}

/** A kind of publication that the staff may want to see first. */
export function reviewed<Row extends { id: number }, Told extends keyof Row>(
  rows: Table<Row, Told>,
  { name, authorOf, pageOf }: Kind<Row>,
) {
  kinds.set(name, (row) => rows.add(row as Row))
  const waitingOne = (id: number) => held.rows.find(({ kind, row }) => kind === name && row.id === id)
  const published = rows.existing
  rows.existing = (id) => {
    try {
      return published(id)
    } catch (gone) {
      // It isn't: who asks for it reads why it can't be had yet.
      throw waitingOne(Number(id)) ? new Refusal(`该${name}正在审核中`, (gone as Refusal).code) : gone
    }
  }
  return {
    publish(row: Parameters<typeof rows.add>[0]) {
      const added = rows.add(row)
      const userId = authorOf(added)
      const watch = watched.get(userId)
      if (!watch) return added
      watched.remove(watch)
      rows.remove(added)
      const notice = tellUser(userId, {
        title: `${name}发布异常`,
        message: `您发布的${name}正在审核中，审核通过后即可正常显示`,
        classifyId: 1,
        isJump: 1,
        jumpUrl: pageOf(added),
      })
      held.add({ userId, kind: name, row: plain(added) as Row, noticeId: notice.id })
      return added
    },
    /** For everyone once it is published, and for its author before. */
    existing(id: number | string, viewer?: User) {
      const waiting = waitingOne(Number(id))
      return waiting && waiting.userId === viewer?.id ? (waiting.row as Row) : rows.existing(id)
    },
    /** What somebody has published that nobody else sees yet. */
    waitingOf: ({ id }: { id: number }) =>
      held.where('userId', id).flatMap(({ kind, row }) => (kind === name ? (row as Row) : [])),
    remove(row: Row) {
      const waiting = waitingOne(row.id)
      if (waiting) held.remove(waiting)
      else rows.remove(row)
    },
  }
}

/** The next thing that somebody publishes waits for the staff's review. */
export const holdNext = ({ id }: User) => void (watched.get(id) ?? watched.add({ id }))

const phone = { phone: '手机号' }
backstage('holdNext', '下一条发布先审核', phone, ({ phone }) => holdNext(existingUser(phone)))
backstage('approve', '审核通过', phone, ({ phone }) => {
  const waiting = held.where('userId', existingUser(phone).id)
  if (!waiting.length) throw new Refusal('没有待审核的内容')
  for (const item of waiting) {
    kinds.get(item.kind)!(item.row)
    const notice = systemMessages.get(item.noticeId)
    if (notice) notice.isJump = 0
    tellUser(item.userId, { title: '审核已通过', message: `您发布的${item.kind}已通过审核，可以正常显示了` })
    held.remove(item)
  }
})

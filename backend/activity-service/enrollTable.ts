import { randomUUID } from 'node:crypto'
import type { Context } from 'hono'
import { toYuan } from '@/lib/money'
import { bucketAddress } from '../call'
import { deadline, meetDeadlines } from '../deadlines'
import { spreadsheet } from '../spreadsheet'
import { dateTime } from '../time'
import { day, now, table } from '../world'
import { activities, type StoredActivity } from './activities'
import { enrolledIn, type Enrollment } from './enrollments'
import { questionsWith } from './questions'

/** Spreadsheets that organisers have asked for; `key` stands in the address, where nobody can guess it. */
const tables = table<{ id: number; activityId: number; key: string }>('activityTables')
const expires = deadline('activityTableExpires', tables, tables.remove)

/** Answers the address of a spreadsheet with all participants. It holds for a day. */
export function newTable({ id: activityId }: StoredActivity) {
  const made = tables.add({ activityId, key: randomUUID() })
  expires.set(made, now() + day)
  return `bucket://tables/${made.key}`
}

/** Where such an address leads. */
export function sendTable(context: Context) {
  meetDeadlines()
  const [made] = tables.where('key', context.req.param('key') ?? '')
  const activity = made && activities.get(made.activityId)
  if (!activity) return context.text('下载链接已失效，请重新导出', 410)
  const rows = rowsOf(enrolledIn(activity), bucketAddress(context))
  return context.body(spreadsheet(rows), 200, {
    'content-type': 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
    'content-disposition': `attachment; filename*=UTF-8''${encodeURIComponent(`${activity.title}_报名表.xlsx`)}`,
  })
}

/** Questions may have changed meanwhile: those of a version, each by what tells it apart from the others. */
const namesIn = (questionsId: number) =>
  questionsWith(questionsId).map(({ title }, place, all) => {
    const sameBefore = all.slice(0, place).filter((other) => other.title === title).length
    return sameBefore ? `${title} (${sameBefore + 1})` : title
  })

function* rowsOf(enrolled: Enrollment[], bucket: string) {
  const versions = new Map([...new Set(enrolled.map(({ questionsId }) => questionsId))].map((id) => [id, namesIn(id)]))
  const questions = [...new Set([...versions.values()].flat())]
  yield [...questions, '报名时间', '费用名称', '实付金额（元）', '座位编号', '备注', '入场券']
  for (const { questionsId, answers, payTime, costTitle, price, seatNumber, notes, isInspectTicket } of enrolled) {
    const names = versions.get(questionsId)!
    const answered = questions.map((name) => [answers[names.indexOf(name)] ?? ''].flat().join(';'))
    const state = isInspectTicket ? '已核销' : '未核销'
    yield [
      ...answered.map((text) => text.replaceAll('bucket://', bucket)),
      ...[dateTime(payTime), costTitle, String(toYuan(price)), seatNumber, notes, state],
    ]
  }
}

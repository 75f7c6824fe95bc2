/*
 * Checks and stores users' complaints, and lists them for staff with the latest first. Callers
 * bring the numbered reasons that apply to them, made by `reasons`, and `complain` looks the
 * chosen one up there before it stores anything.
 */
import type { Id } from '@/api/records/user'
import { backstage } from './backstage'
import { checked, is } from './checks'
import { Refusal } from './reply'
import { isSentBefore } from './sentBefore'
import { dateTime } from './time'
import { users, type User } from './user-service/users'
import { now, table } from './world'

interface Complaint {
  id: number
  /** Who complains, and about which community or person. */
  userId: number
  about: string
  /**
   * The title as it was when chosen, so renumbering the reasons doesn't change old complaints.
   */
  reason: string
  content: string
  images: string[]
  time: number
}

const complaints = table<Complaint>('complaints')

/** What can be complained of, numbered. */
export const reasons = (...titles: string[]) => titles.map((title, place) => ({ id: place + 1, title }))

/** Keeps a complaint, which staff read beside the phone frame. */
export function complain(
  user: User,
  about: string,
  known: ReturnType<typeof reasons>,
  fields: { complaintTypeId: Id; content: string; imgs: string },
  mostImages = 6,
) {
  // Ids from `reasons` start at 1, so an empty choice, which turns into 0, matches none and is
  // refused.
  const reason = known.find(({ id }) => id === Number(fields.complaintTypeId))
  if (!reason) throw new Refusal('请选择举报原因')
  const { content, imgs } = checked(fields, { content: is.text('举报内容', 300), imgs: is.joined(is.file, mostImages) })
  if (!imgs.length) throw new Refusal('请上传举报的图片！')
  const complaint = { userId: user.id, about, reason: reason.title, content, images: imgs }
  // The comparison is made before a time is added, as that would differ at each attempt. A repeat
  // is dropped without an error.
  if (!isSentBefore(complaints.where('userId', user.id), complaint)) complaints.add({ ...complaint, time: now() })
}

// The rows are copied first, because reverse works in place and would turn the table itself
// around.
backstage('complaints', '投诉与举报', {}, () =>
  [...complaints.rows].reverse().map(({ userId, time, ...complaint }) => ({
    ...complaint,
    from: users.existing(userId).name,
    time: dateTime(time),
  })),
)

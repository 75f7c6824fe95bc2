import { getActivityOftenUserList, phoneSearchUser } from '@/api/activity-service'
import type { PersonnelUser } from '@/api/records/album'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal } from '../reply'
import { users, userWithPhone, type User } from '../user-service/users'
import { activities } from './activities'

const shown = ({ id: userId, face, name: userName }: User): PersonnelUser => ({ userId, face, userName })

answerUser(phoneSearchUser, (fields) => {
  const { phone, contactsUserId } = checked(fields, {
    phone: is.mobile,
    contactsUserId: is.optional(is.joined(is.id), [] as number[]),
  })
  const found = userWithPhone(phone)
  // The app offers to invite them.
  if (!found) throw new Refusal('该用户还未注册，快去邀请TA吧', 2222)
  if (contactsUserId.includes(found.id)) throw new Refusal('该用户已经是联系人了')
  return shown(found)
})

/** Whoever is a contact person of most of the user's activities comes first. */
answerUser(getActivityOftenUserList, ({ toPage }, user) => {
  const counts = new Map<number, number>()
  for (const { contacts } of activities.where('userId', user.id))
    for (const id of contacts) if (id !== user.id) counts.set(id, (counts.get(id) ?? 0) + 1)
  const people = [...counts]
    .sort(([, a], [, b]) => b - a)
    .map(([id]) => users.existing(id))
    .filter(({ phone }) => phone)
  return page(people, toPage, shown)
})

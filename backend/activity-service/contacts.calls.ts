/*
 * Finds people for the contact list of an activity: by phone number, refusing those who are
 * missing or already listed, or from the caller's own activities, most frequent first.
 */
import { getActivityOftenUserList, phoneSearchUser } from '@/api/activity-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal } from '../reply'
import { helperRow, mostFrequent } from '../user-service/helpers'
import { userWithPhone } from '../user-service/users'
import { activities } from './activities'

answerUser(phoneSearchUser, (fields) => {
  const { phone, contactsUserId } = checked(fields, {
    phone: is.mobile,
    contactsUserId: is.optional(is.joined(is.id), [] as number[]),
  })
  const found = userWithPhone(phone)
  // The app offers to invite them.
  if (!found) throw new Refusal('该用户还未注册，快去邀请TA吧', 2222)
  if (contactsUserId.includes(found.id)) throw new Refusal('该用户已经是联系人了')
  return helperRow(found)
})

answerUser(getActivityOftenUserList, ({ toPage }, user) => {
  // Whoever stands in two activities is in here twice: the ranking counts these repeats, so they
  // must stay.
  const contacts = activities.where('userId', user.id).flatMap((activity) => activity.contacts)
  return page(mostFrequent(contacts.filter((id) => id !== user.id)), toPage, helperRow)
})

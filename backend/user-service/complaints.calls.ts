/*
 * Offers reasons for complaining about a user and passes complaints on. Both calls share one list,
 * so complain gets the reasons that were offered.
 */
import { complaintUser, getUserComplaintList } from '@/api/user-service'
import { answerUser } from '../call'
import { complain, reasons } from '../complaints'
import { users } from './users'

const known = reasons('骚扰谩骂', '诈骗钱财', '冒充他人', '色情低俗', '垃圾广告', '虚假资料', '其他')

answerUser(getUserComplaintList, () => known)

answerUser(complaintUser, (fields, user) => {
  const { id, name } = users.existing(fields.beComplainedUserId)
  complain(user, `用户 ${name} (${id})`, known, fields)
})

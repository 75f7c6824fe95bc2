import { replacePage } from '@/app/navigation'
import { isConfirmed } from '@/lib/tips'

/** Nobody changes an activity that people can't enroll in any more: offers a new one in the place of this page. */
export async function beginAnew() {
  const question = '该活动已报名截止，不可以修改，您可以重新创建活动'
  const isWanted = await isConfirmed(question, '提示', { yes: '重新创建' })
  if (isWanted) replacePage('/pages/activity/createActivity', { userIdentity: 1 })
  return isWanted
}

/*
 * Shows agents what their invitations have earned and how many people they brought in today.
 */
import { getAgentSystemData } from '@/api/user-service'
import { answerUser } from '../call'
import { figuresOf } from '../pay-service/ledger'
import { dayOf } from '../time'
import { now } from '../world'
import { users } from './users'

answerUser(getAgentSystemData, (_, user) => {
  const { invitationRegisterAmount: earned, totalAmount } = figuresOf(user)
  // Days change at midnight in China, wherever the server runs.
  const today = dayOf(now())
  // With 300 earned and 120 left in total, the amounts are 300 and 120.
  return {
    invitationRegisterTotalAmount: earned,
    // What has been withdrawn isn't there any more, whatever it was earned with.
    invitationRegisterAmount: Math.min(earned, totalAmount),
    dayInvitationRegisterNum: users
      .where('recommendUserId', user.id)
      .filter(({ registerTime }) => dayOf(registerTime) === today).length,
    agentSystemRotationAdvert: [
      '您邀请的人脉开通会员，您获得会员费的20%',
      '人脉再邀请人脉开通会员，您获得会员费的10%',
      '会员等级越高，可获得的代理收入越多',
    ],
  }
})

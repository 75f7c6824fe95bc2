import { picture } from '@/app/config'
import { pageUrl } from '@/app/navigation'
import { share } from '@/platform/share'
import { devLog } from '@/lib/log'
import { miniProgramCard } from './miniProgram'
import { storage } from '@/lib/storage'

/** Invites a WeChat friend to become a member. */
export async function shareMember() {
  const { id, name = '' } = storage.get('userInfo') ?? {}
  const card = miniProgramCard({
    title: `${name}邀请你加入会员`,
    imageUrl: picture('member/invitation.png'),
    path: pageUrl('/pages/myPoint/becomeMember', { id }),
  })
  await share(card).then(
    () => devLog('会员邀请已分享'),
    (failure) => devLog('会员邀请分享失败', failure),
  )
}

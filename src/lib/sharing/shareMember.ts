import { picture } from '@/app/config'
import { pageUrl } from '@/app/navigation'
import { storage } from '@/lib/storage'
import { sendCard } from './send'

/** Invites a WeChat friend to become a member. */
export function shareMember() {
  const { id, name = '' } = storage.get('userInfo') ?? {}
  return sendCard({
    title: `${name}邀请你加入会员`,
    picture: picture('member/invitation.png'),
    path: pageUrl('/pages/myPoint/becomeMember', { id }),
  })
}

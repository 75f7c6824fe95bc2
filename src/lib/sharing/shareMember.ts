import { picture } from '@/app/config'
import { pageUrl } from '@/app/navigation'
import { useMe } from '@/store/me'
import { sendCard } from './send'

/** Invites a WeChat friend to become a member. */
export function shareMember() {
  const { id, name = '' } = useMe().user ?? {}
  return sendCard({
    title: `${name}邀请你加入会员`,
    picture: picture('member/invitation.png'),
    path: pageUrl('/pages/myPoint/becomeMember', { id }),
  })
}

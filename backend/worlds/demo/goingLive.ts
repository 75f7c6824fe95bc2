import { circles } from '../../circle-service/circles'
import { setStrangers } from '../../user-service/connections'

export const after = ['communities']

/**
 * The first account may go live, with co-hosts; the second one lacks some contacts. 孙立群 has no shop, and his
 * community sends newcomers through a WeChat account.
 */
export default function () {
  setStrangers({ id: 1001 }, { contacts: 1286, invited: 1042 })
  setStrangers({ id: 1002 }, { contacts: 968, invited: 210 })
  circles.existing(3004).isWechatSubscription = 1
}

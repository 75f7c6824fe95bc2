import { unread } from '../../user-service/messages'
import { cardExchanges } from '../../user-service/relations'

export default function () {
  for (const userId of [1033, 1021]) cardExchanges.add({ userId, objUserId: 1001, state: 0, isNew: true })
  unread.add({ id: 1001, messageNum: 3, trajectoryNum: 2, systemNum: 1 })
}

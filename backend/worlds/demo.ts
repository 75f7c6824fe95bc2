/*
 * Builds the demo data by running six seeds one after another, with people first. It then adds two
 * new card exchanges aimed at account 1001 and that account's unread counters, which it writes
 * directly.
 */
import { cardExchanges } from '../user-service/relations'
import { unread } from '../user-service/messages'
import { seedActivities } from './activities'
import { seedAlbums } from './albums'
import { seedCommunities } from './communities'
import { seedJournals } from './journals'
import { seedPeople } from './people'
import { seedShops } from './shops'

export { demoPassword } from './people'

export function demoWorld() {
  seedPeople()
  seedShops()
  seedJournals()
  seedAlbums()
  seedActivities()
  seedCommunities()
  for (const userId of [1033, 1021]) cardExchanges.add({ userId, objUserId: 1001, state: 0, isNew: true })
  unread.add({ id: 1001, messageNum: 3, trajectoryNum: 2, systemNum: 1 })
}

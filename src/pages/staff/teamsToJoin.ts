import type { Id } from '@/api/records/user'
import { getShopTeamList } from '@/api/shop-service'

/**
 * Loads a shop's teams for those who might join, page by page. Who comes for one team sees that one alone, wherever in
 * the list it stands; all of them only if it no longer exists.
 */
export function teamsToJoin(shop: { shopId: Id; type: string; seeUserId?: Id }, wantedId: number) {
  return async function load(toPage: number, key: string) {
    const pageOf = (toPage: number) => getShopTeamList({ ...shop, toPage, key: key || undefined })
    const first = await pageOf(toPage)
    if (!wantedId) return first
    let answer = first
    for (let next = toPage + 1; answer.code === 0 && answer.data.length; next++) {
      const found = answer.data.filter(({ teamId }) => teamId === wantedId)
      if (found.length) return { ...answer, data: found, totalCount: 1 }
      answer = await pageOf(next)
    }
    if (answer.code !== 0) return answer
    // A search that doesn't hit it says nothing about the team.
    if (key) return { ...answer, totalCount: 0 }
    wantedId = 0
    return first
  }
}

/*
 * Gives a page a function that passes the current circle id, join type, money and percent to the
 * join-type page, with `chosen` registered under `currentSelect` for the choice made there.
 */
import type { CircleJoinType } from '@/api/records/circle'
import type { Id } from '@/api/records/user'
import type { Events } from '@/app/events'
import { usePageChoice } from '@/composables/usePageChoice'

/** Opens the page on which an owner chooses how people join. */
export function useJoinType(chosen: (choice: Events['currentSelect']) => void) {
  const open = usePageChoice('currentSelect', chosen)
  return (current: {
    circleId?: Id
    joinType: CircleJoinType
    joinMoney?: string | number
    percent?: string | number
  }) => open('/pages/associationManger/associationMangerJoinType', current)
}

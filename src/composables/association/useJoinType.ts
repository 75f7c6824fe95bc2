import { getCurrentInstance } from 'vue'
import type { CircleJoinType } from '@/api/records/circle'
import { type Events, hear } from '@/app/events'
import { openPage } from '@/app/navigation'

/** Opens the page on which an owner chooses how people join. Other pages that have opened it may still lie below. */
export function useJoinType(chosen: (choice: Events['currentSelect']) => void) {
  const opener = String(getCurrentInstance()!.uid)
  hear('currentSelect', (choice) => {
    if (choice.opener === opener) chosen(choice)
  })
  return (current: { joinType: CircleJoinType; joinMoney?: string; percent?: string }) =>
    openPage('/pages/associationManger/associationMangerJoinType', { ...current, opener })
}

import { onScopeDispose, ref } from 'vue'
import { expecting, isPassing } from '@/api/accepted'
import { getAssembleOrderStatusAndInfo } from '@/api/assemble-service'
import type { AssembleTeam } from '@/api/records/assemble'
import { reasonFor, showTipsModel } from '@/lib/tips'

const notReady = 2222

/**
 * Asks for the team of a paid order until it can be told: `patience` times at most, a second after each answer.
 * Nothing: the user has read why, and there is no use in waiting.
 */
export function useTeam(patience: number) {
  const team = ref<AssembleTeam>()
  let isGone = false
  onScopeDispose(() => (isGone = true))

  async function ask(orderNum: string) {
    let reason = ''
    for (let attempt = 0; attempt < patience && !isGone; attempt++) {
      try {
        const { code, data, message } = await expecting(getAssembleOrderStatusAndInfo({ orderNum }), notReady)
        if (code === 0) return (team.value = data)
        reason = message
      } catch (failure) {
        reason = reasonFor(failure)
        if (!isPassing(failure as { code?: number })) break
      }
      await new Promise((done) => setTimeout(done, 1000))
    }
    if (!isGone) showTipsModel(reason)
  }

  return { team, ask }
}

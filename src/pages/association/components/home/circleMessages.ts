import type { Ref } from 'vue'
import { getCircleMessageList, sendCircleMessage } from '@/api/circle-service'
import type { CircleMessage } from '@/api/records/circleMessage'
import { useList, type List } from '@/composables/useList'
import { sendOnce } from '@/lib/unanswered'

/**
 * A community's talk, the newest first. Older messages are asked for by the last one that is there: the number of a page
 * would skip as many as have been deleted meanwhile.
 */
export function useCircleMessages(circleId: Ref<string>) {
  const messages: List<CircleMessage> = useList<CircleMessage>(async (toPage) => {
    const known = toPage > 1 ? messages.rows : []
    const beforeId = known[known.length - 1]?.id
    const answer = await getCircleMessageList({ circleId: circleId.value, toPage: 1, beforeId })
    return { ...answer, totalCount: known.length + (answer.totalCount ?? 0) }
  })
  return messages
}

/** Answers the message's id. */
export const sendToCircle = (message: Parameters<typeof sendCircleMessage>[0]) =>
  sendOnce(`circle ${message.circleId}`, (key) => sendCircleMessage({ ...message, key }), message.content)

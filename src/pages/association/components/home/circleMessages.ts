import type { Ref } from 'vue'
import { getCircleMessageList, sendCircleMessage } from '@/api/circle-service'
import type { CircleMessage } from '@/api/records/circleMessage'
import { useList } from '@/composables/useList'
import { sendOnce } from '@/lib/unanswered'

/**
 * A community's talk, the newest first. Older messages are asked for by the last one that is there: the number of a page
 * would skip as many as have been deleted meanwhile.
 */
export const useCircleMessages = (circleId: Ref<string>) =>
  useList<CircleMessage>(async (_, before) => {
    const beforeId = before[before.length - 1]?.id
    const answer = await getCircleMessageList({ circleId: circleId.value, toPage: 1, beforeId })
    return { ...answer, totalCount: before.length + (answer.totalCount ?? 0) }
  })

/** Answers the message's id. */
export const sendToCircle = (message: Parameters<typeof sendCircleMessage>[0]) =>
  sendOnce(`circle ${message.circleId}`, (key) => sendCircleMessage({ ...message, key }), message.content)

/*
 * Builds the paged list of notices of one class.
 */
import { getUserSystemMessageList } from '@/api/common-service'
import type { SystemMessage } from '@/api/records/common'
import { useList } from '@/composables/useList'

/**
 * Without an id the whole content is the key, so equal notices share one.
 */
export const noticeKey = (notice: SystemMessage) => notice.id ?? JSON.stringify(notice)

/** 0 system messages, 1 review notices. */
export const noticesOf = (classifyId: 0 | 1) =>
  useList((toPage) => getUserSystemMessageList({ toPage, classifyId }), { key: noticeKey })

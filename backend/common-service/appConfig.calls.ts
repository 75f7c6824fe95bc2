/*
 * Answers the app's configuration request from one stored row that two backstage actions change:
 * one switches the review state, the other offers or withdraws a new version. Answering only reads
 * the row; the first change creates it.
 */
import type { AppConfig } from '@/api/records/common'
import { getAppConfig } from '@/api/common-service'
import { backstage } from '../backstage'
import { answer } from '../call'
import { table } from '../world'

/** One row, once the staff has changed anything. */
const settings = table<{ id: number; isUnderReview: boolean; appVersion?: AppConfig['appVersion'] }>('appConfig')

const change = (changes: Partial<(typeof settings.rows)[0]>) =>
  Object.assign(settings.rows[0] ?? settings.add({ isUnderReview: false }), changes)

answer(getAppConfig, ({ type }): AppConfig => {
  const { isUnderReview = false, appVersion } = settings.rows[0] ?? {}
  // Type 1 gets status 1 whether or not a review is on; type 0 follows the flag.
  return { status: type === 1 || isUnderReview ? 1 : 0, appVersion }
})

backstage('review', '应用审核', { status: '1 审核中，0 结束' }, ({ status }) => {
  // Number comes first because Boolean('0') would be true: '0' becomes 0, then false.
  change({ isUnderReview: Boolean(Number(status)) })
})

backstage(
  'offerUpdate',
  '发布新版本',
  { message: '更新说明，留空则撤回', appUrl: '下载地址', updateType: '1 强制更新，0 可选' },
  ({ message, appUrl, updateType }) => {
    change({ appVersion: message ? { message, appUrl, updateType: Number(updateType) ? 1 : 0 } : undefined })
  },
)

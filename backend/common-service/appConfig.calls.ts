import type { AppConfig } from '@/api/records/common'
import { getAppConfig } from '@/api/common-service'
import { backstage } from '../backstage'
import { answer } from '../call'
import { table } from '../world'

/** One row, once the staff has changed anything. */
const settings = table<AppConfig & { id: number }>('appConfig')

const current = () => settings.rows[0] ?? settings.add({ status: 0 })

answer(getAppConfig, () => {
  const { status, appVersion } = current()
  return { status, appVersion }
})

backstage('review', '应用审核', { status: '1 审核中，0 结束' }, ({ status }) => {
  current().status = Number(status) ? 1 : 0
})

backstage(
  'offerUpdate',
  '发布新版本',
  { message: '更新说明，留空则撤回', appUrl: '下载地址', updateType: '1 强制更新，0 可选' },
  ({ message, appUrl, updateType }) => {
    current().appVersion = message ? { message, appUrl, updateType: Number(updateType) ? 1 : 0 } : undefined
  },
)

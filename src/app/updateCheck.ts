import type { AppConfig } from '@/api/records/common'
import { getAppConfig } from '@/api/common-service'
import { isConfirmed, showTipsModel, withLoading } from '@/lib/tips'
import { installedVersion, installPackage, openOutside, quitApp } from '@/platform/appPackage'
import { os } from '@/platform/device'
import { useStore } from '@/store'

type Offer = NonNullable<AppConfig['appVersion']>

/** Learns whether the app is under review, and offers a newer version where there is one. */
export async function updateApp() {
  const store = useStore()
  store.phoneInfo = os()
  if (!installedVersion()) return

  const isIos = os() === 'ios'
  const answer = await getAppConfig({ type: isIos ? 0 : 1, version: store.version }).catch(() => undefined)
  if (!answer) return
  const { code, message, data } = answer
  if (code !== 0) return showTipsModel(message)
  if (isIos) store.appStatus = data.status
  if (data.appVersion) await offer(data.appVersion)
  else store.appStatusAll = data.status
}

async function offer({ message, appUrl, updateType }: Offer) {
  if (await isConfirmed(message, '更新提示', { yes: '立即更新' })) await update(appUrl)
  else if (updateType === 1) quitApp()
}

async function update(address: string) {
  // An address from outside may name any scheme, and what is installed must have arrived unchanged.
  const isSafe = (os() === 'ios' ? /^https?:\/\//i : /^https:\/\//i).test(address)
  if (!isSafe) return showTipsModel('更新失败', 'none', 1500)
  if (os() === 'ios') return openOutside(address)

  const path = await withLoading(download(address), '更新中...')
  if (!path) return showTipsModel('更新失败', 'none', 1500)
  await installPackage(path).catch(() => showTipsModel('安装失败', 'none', 1500))
}

/** The file's path; nothing when it didn't arrive whole. */
const download = (url: string) =>
  new Promise<string | undefined>((resolve) =>
    uni.downloadFile({
      url,
      success: ({ statusCode, tempFilePath }) => resolve(statusCode === 200 ? tempFilePath : undefined),
      fail: () => resolve(undefined),
    }),
  )

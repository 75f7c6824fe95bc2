import { shallowRef } from 'vue'
import { os } from '@/platform/device'
import { requestPermission } from '@/platform/permission'

/** What the user is told while the phone asks for a permission. */
export interface PermissionRequest {
  /** Android's own name behind "android.permission.". */
  permission: string
  title: string
  desc: string
  question: string
}

/** What the panel of the page in front shows (components/page/PermissionTab.vue). */
export const panel = shallowRef<PermissionRequest & { refuse(): void; close(): void }>()

/** Asks without an explanation; only Android has to be asked before. */
export const askSystem = async (permission: string) =>
  os() !== 'android' || (await requestPermission(`android.permission.${permission}`)) === 1

/**
 * Asks for a permission and explains it meanwhile, on Android; other systems explain it themselves.
 * Whoever answers first, the panel or the system, decides.
 */
export function askPermission(request: PermissionRequest) {
  return new Promise<boolean>((resolve) => {
    if (os() !== 'android') return resolve(true)

    let isOpen = true
    function settle(isGranted: boolean, tip?: string) {
      if (!isOpen) return
      isOpen = false
      close()
      resolve(isGranted)
      if (tip) uni.showToast({ title: tip, icon: 'none' })
    }
    const shown = { ...request, refuse: () => settle(false), close }
    function close() {
      if (panel.value === shown) panel.value = undefined
    }
    panel.value = shown

    requestPermission(`android.permission.${request.permission}`).then(
      (answer) => {
        if (answer === 1) settle(true)
        else if (answer === 0) settle(false, '你已经拒绝本次申请')
        else settle(false, '你已经永久拒绝申请的权限，请在应用设置中手动打开')
      },
      // Whatever needs the permission then meets the system's own refusal.
      () => settle(true),
    )
  })
}

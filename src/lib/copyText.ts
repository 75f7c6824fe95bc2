import { showTipsModel } from './tips'

/** Copies a text and says so. */
export async function copyText(data: string) {
  await uni.setClipboardData({ data, showToast: false })
  showTipsModel('复制成功', 'success')
}

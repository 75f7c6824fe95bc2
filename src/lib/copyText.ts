import { showTipsModel } from './tips'

export async function copyText(data: string) {
  await uni.setClipboardData({ data, showToast: false })
  showTipsModel('复制成功', 'success')
}

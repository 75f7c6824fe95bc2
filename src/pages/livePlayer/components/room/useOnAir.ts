import { onLoad, onUnload } from '@dcloudio/uni-app'
import { showTipsModel } from '@/lib/tips'
import { keepScreenOn, networkType, onNetworkChange } from '@/platform/network'

/** A live goes on: the screen stays lit, and people are told what their connection costs them, or that it is gone. */
export function useOnAir({ tellsChanges = false } = {}) {
  const tellCost = (type: string) => void (type !== 'wifi' && showTipsModel('当前非wifi环境，请注意流量使用'))
  onLoad(async () => {
    keepScreenOn(true)
    tellCost(await networkType())
  })

  const stopListening = onNetworkChange((type) => {
    if (type === 'none') showTipsModel('网络断开连接')
    else if (tellsChanges) tellCost(type)
  })
  onUnload(() => {
    stopListening()
    keepScreenOn(false)
  })
}

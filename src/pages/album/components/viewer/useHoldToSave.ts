import { useHold } from '@/composables/useHold'
import { savePicture } from '@/lib/media/savePicture'
import { showTipsModel } from '@/lib/tips'

/** Offers to save a photo on which a finger has rested. */
export const useHoldToSave = (url: () => string) =>
  useHold(async () => {
    const choice = await uni.showActionSheet({ itemList: ['保存到手机'] }).catch(() => undefined)
    if (!choice) return
    if ((await savePicture(url())) === 'failed') showTipsModel('保存失败，请检查相册权限')
  })

import { useHold } from '@/composables/useHold'
import { savePicture } from '@/lib/media/savePicture'
import { chosenPlace, showTipsModel } from '@/lib/tips'

/** Offers to save a photo on which a finger has rested. */
export const useHoldToSave = (url: () => string) =>
  useHold(async () => {
    if ((await chosenPlace(['保存到手机'])) < 0) return
    if ((await savePicture(url())) === 'failed') showTipsModel('保存失败，请检查相册权限')
  })

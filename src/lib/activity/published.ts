import { storage } from '@/lib/storage'
import { told } from '@/lib/tips'

declare module '@/lib/storage' {
  interface Stored {
    /** The activity that was published last, until its creator has read how to share it. */
    showModal: number
  }
}

/** Tells the creator, once after publishing, how an activity gets known. */
export function hintAtSharing({ id, userIdentity }: { id: number; userIdentity: number }) {
  if (userIdentity !== 1 || Number(storage.get('showModal')) !== id) return
  storage.remove('showModal')
  told('活动发布后，您可以在底部分享按钮中选择分享方式曝光您的活动，获客引流!', '提示')
}

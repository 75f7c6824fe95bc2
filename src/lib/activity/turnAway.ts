import { goBack } from '@/app/navigation'

/** Says why an activity can't be opened, and leads back. */
export async function turnAway(reason: string) {
  await uni.showModal({ title: '提示', content: reason, showCancel: false })
  goBack()
}

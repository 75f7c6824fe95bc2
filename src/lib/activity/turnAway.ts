import { goBack } from '@/app/navigation'
import { told } from '@/lib/tips'

/** Says why an activity can't be opened, and leads back. */
export async function turnAway(reason: string) {
  await told(reason, '提示')
  goBack()
}

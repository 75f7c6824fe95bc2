import { onLoad } from '@dcloudio/uni-app'
import { accepted } from '@/api/accepted'
import { registerOrSetPassword, type Registration } from '@/api/user-service'
import { arrivedWith } from '@/app/entry'
import { replacePage, startOver } from '@/app/navigation'
import type { Entrance } from '@/app/toLogin'
import { deviceFacts } from '@/lib/account/deviceFacts'
import { storeLogin } from '@/lib/account/session'
import { showTipsModel } from '@/lib/tips'
import { useStore } from '@/store'

/** Where a visitor came from and wants to go on to. */
export function useEntrance() {
  const entrance: Entrance = {}
  onLoad((query = {}) => {
    arrivedWith(query)
    const { registerEntranceType, redirectTo, userId } = query
    Object.assign(entrance, { registerEntranceType, redirectTo, userId })
  })
  return entrance
}

type Form = Omit<Registration, 'type' | 'registerEntranceType' | 'recommendUserId'>

/** Creates the account and signs its owner in. */
export async function register(form: Form, { registerEntranceType }: Entrance) {
  const login = await accepted(
    registerOrSetPassword({
      deviceId: deviceFacts().deviceId,
      ...form,
      type: 0,
      registerEntranceType: registerEntranceType || 0,
      recommendUserId: useStore().recommendUserId || undefined,
    }),
  )
  storeLogin(login)
}

/** Registers a newcomer, whom the first card then leads on. */
export async function registerForCard(form: Form, entrance: Entrance) {
  const { redirectTo, userId } = entrance
  await register(form, entrance)
  showTipsModel('注册成功')
  // The pages below are the former user's.
  if (userId) startOver('/pages/login/cardEdit')
  else replacePage('/pages/login/cardEdit', { redirectTo })
}

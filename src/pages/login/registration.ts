import { onLoad } from '@dcloudio/uni-app'
import { accepted } from '@/api/accepted'
import { registerOrSetPassword, type Registration } from '@/api/user-service'
import { arrivedWith } from '@/app/entry'
import { replacePage } from '@/app/navigation'
import { deviceFacts } from '@/lib/account/deviceFacts'
import { storeLogin } from '@/lib/account/session'
import { showTipsModel } from '@/lib/tips'
import { useStore } from '@/store'

type Entrance = { registerEntranceType?: string; redirectTo?: string }

/** Where a visitor came from and wants to go on to. Each page on the way to a login hands it to the next. */
export function useEntrance() {
  const entrance: Entrance = {}
  onLoad((query = {}) => {
    arrivedWith(query)
    entrance.registerEntranceType = query.registerEntranceType
    entrance.redirectTo = query.redirectTo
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
  const { redirectTo } = entrance
  await register(form, entrance)
  showTipsModel('注册成功')
  replacePage('/pages/login/cardEdit', { redirectTo })
}

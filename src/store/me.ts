import { defineStore } from 'pinia'
import type { Id, UserInfo, VipLevel } from '@/api/records/user'
import { parsed } from '@/lib/outside'
import { storage } from '@/lib/storage'
import { useStore } from '.'

/** An older version of the app has kept it as text. */
function keptUser() {
  const kept: UserInfo | string | undefined = storage.get('userInfo')
  return typeof kept === 'string' ? parsed<UserInfo>(kept) : kept
}

/** Who holds the phone. Whatever changes here shows at once on every open page, and outlives the run. */
export const useMe = defineStore('me', {
  state: () => ({
    /** The user's own record, as last heard from the backend. A guest has none. */
    user: keptUser(),
  }),
  getters: {
    id: ({ user }) => user?.id,
    isGuest: ({ user }) => !user,
    /** Whether this id, of a record or of a page's query, is the user's own. */
    is:
      ({ user }) =>
      (userId?: Id) =>
        user !== undefined && user.id === Number(userId),
    /** Whether this shop is the user's own. */
    owns:
      ({ user }) =>
      (shopId?: Id) =>
        Number(shopId) > 0 && Number(shopId) === user?.shopId,
    /** 0 also for guests and for whoever's membership has lapsed. */
    vipLevel: ({ user }): VipLevel => user?.vipLevel ?? 0,
    membership: ({ user }) => (({ [-1]: 'never', 0: 'active', 1: 'lapsed' }) as const)[user?.isVipExpire ?? -1],
    /** While a store looks at the app, prices, purchases and memberships are hidden. */
    isUnderReview: () => useStore().appStatus === 1,
  },
  actions: {
    /** Each record replaces the last one whole. */
    remember(user: UserInfo) {
      storage.set('userInfo', user)
      this.user = user
    },
    /** Another tab may have signed somebody else in. Tells whether it has. */
    followTabs() {
      const holder = keptUser()
      if (!holder || this.is(holder.id)) return false
      if (this.user) useStore().albumPasses = {}
      this.user = holder
      return true
    },
    /** The next user of this phone starts without a trace of the last one. */
    forget() {
      // A guest has no login to forget, but perhaps passes of their own.
      if (this.user) useStore().albumPasses = {}
      storage.remove('token')
      storage.remove('userInfo')
      storage.remove('personalData')
      storage.remove('userInfoFace')
      this.user = undefined
    },
  },
})

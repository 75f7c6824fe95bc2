import { defineStore } from 'pinia'
import { ref, type Ref } from 'vue'
import type { PushPayload } from '@/api/records/push'
import type { Id } from '@/api/records/user'
import { versionName } from '@/manifest.json'
import { outlastReload } from '@/platform/reload'
import type { WeChatShare } from '@/platform/types'

/** The user whose link or code brought this one in. */
function inviter() {
  const id: Ref<string> = ref(outlastReload('recommendUserId', () => id.value) ?? '')
  return id
}

/** What all pages of one run share. Nothing here outlives the run; see lib/storage.ts for what does. */
export const useStore = defineStore('app', {
  state: () => ({
    /** WeChat's share service, which also opens the mini program; absent where the phone has none. */
    sweixin: undefined as WeChatShare | undefined,
    recommendUserId: inviter(),
    /** 1 while the iOS build is under store review: prices, purchases and memberships are hidden. */
    appStatus: 0,
    /** The same on every system; absent until the update check has answered. */
    appStatusAll: undefined as number | undefined,
    phoneInfo: '' as '' | 'ios' | 'android',
    /** The shop being visited and its keeper. */
    shopkeeperInfo: { shopId: '' as Id, userId: '' as Id, shareUserId: undefined as string | undefined },
    /** This device, as the push service names it. */
    clientid: '',
    /** 0 until the app has been shown for the first time. */
    one: 0,
    messageInfo: {} as PushPayload,
    /** The app is in the foreground. */
    showOrHide: true,
    badgeNum: 0,
    version: versionName,
    /** By album: the proof that its password was told in this run of the app. Guests have no login that could remember it. */
    albumPasses: {} as Record<Id, string>,
    /** The album pages that have to load again when they are next shown. */
    refreshAlbum: { index: false, albumManage: false },
  }),
})

import type { LiveStart } from '@/api/records/live'
import { storage } from '@/lib/storage'

declare module '@/lib/storage' {
  interface Stored {
    /** The live that this phone gives, until it has ended: a room that is loaded anew goes on with it. */
    liveOnAir: Pick<LiveStart, 'liveId' | 'pushUrl' | 'userSign'> & {
      /** Its first moment. */ begunAt: number
      /** Since when it is paused, if it is. */ pausedAt?: number
    }
  }
}

/** How the anchor's phone films and what the live allows. Viewers' `isMuted` and `isVideotape` say the opposite. */
export interface LiveSwitches {
  /** True: the anchor is heard! In the co-hosts' records it means the contrary. */
  muted: boolean
  enableCamera: boolean
  devicePosition: 'front' | 'back'
  /** True: viewers may not comment. */
  isComment: boolean
  isRecordVideo: boolean
  /** Whether viewers may ask to co-host. */
  isConnectMicrophone: boolean
}

/** Each from 0 to 10. */
export interface LiveLevels {
  beauty: number
  whiteness: number
}

export const firstSwitches: LiveSwitches = {
  muted: true,
  enableCamera: true,
  devicePosition: 'front',
  isComment: false,
  isRecordVideo: false,
  isConnectMicrophone: false,
}

export const firstLevels: LiveLevels = { beauty: 3, whiteness: 3 }

/** What this phone keeps of a live that it gives. */
export function keptLive(liveId: number | string) {
  const kept = storage.get('liveOnAir')
  return Number(kept?.liveId) === Number(liveId) ? kept : undefined
}

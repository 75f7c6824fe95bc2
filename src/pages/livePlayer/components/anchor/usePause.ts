import { computed, ref, watch, type Ref } from 'vue'
import { accepted, expecting, quietly, Refused } from '@/api/accepted'
import { continueLive, suspendLive } from '@/api/live-service'
import { Signal } from '@/api/records/liveRoom'
import { useAction } from '@/composables/useAction'
import { storage } from '@/lib/storage'
import { told } from '@/lib/tips'
import { keptLive } from '../room/onAir'
import type { SignalHandlers } from '../room/useMessages'
import { leftTime } from './useClock'
import type { useEnding } from './useEnding'

/** So long may a live be paused. */
const longestPause = 5 * 60_000

/** The anchor steps away for a while, unseen and unheard; a pause that is too long ends the live. */
export function usePause(
  live: () => { liveId: number },
  now: Ref<number>,
  ending: Pick<ReturnType<typeof useEnding>, 'isOver' | 'end'>,
) {
  /** Since when; 0: the live goes on. */
  const since = ref(0)
  const isPaused = computed(() => since.value > 0)
  const left = computed(() => Math.max(0, since.value + longestPause - now.value))

  function set(time: number) {
    since.value = time
    now.value = Date.now()
    const kept = keptLive(live().liveId)
    if (kept) storage.set('liveOnAir', { ...kept, pausedAt: time })
  }
  const tell = useAction(async () => {
    try {
      await accepted(suspendLive(live()))
    } catch (failure) {
      if (failure instanceof Refused) set(0)
      throw failure
    }
  })
  /** From the tap on nobody hears a word, however long the answer takes. */
  function pause() {
    set(Date.now())
    void tell.run()
  }
  const resume = useAction(async () => {
    const { code, message } = await expecting(continueLive(live()), 2222)
    if (code === 0) return set(0)
    await told(message, '提示')
    await ending.end()
  })
  watch(
    () => isPaused.value && left.value === 0 && !ending.isOver.value,
    (isTooLong) => isTooLong && ending.end(),
  )

  /** As this phone has kept it: the room may have been loaded anew, or another tab of it has acted since. */
  const restore = () => (since.value = keptLive(live().liveId)?.pausedAt ?? 0)

  /** After a lost answer the backend may take it otherwise: what the anchor sees holds. */
  const hears: SignalHandlers = {
    [Signal.away]: () => restore() || quietly(continueLive(live())),
    [Signal.back]: () => restore() && !resume.busy && quietly(suspendLive(live())),
  }

  return {
    hears,
    isPaused,
    pauseLeft: computed(() => leftTime(left.value)),
    pause,
    resume: resume.run,
    restore,
  }
}

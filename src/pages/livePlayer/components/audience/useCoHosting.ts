import { computed, reactive, ref } from 'vue'
import type { CoHost } from '@/api/records/live'
import { Signal } from '@/api/records/liveRoom'
import { useMe } from '@/store/me'
import { playAddress } from '../room/playAddress'
import { useDelays } from '../room/useDelays'
import type { SignalHandlers } from '../room/useMessages'

/** So long the anchor may take to accept. */
const patience = 15_000

/** Who shares the anchor's screen, and how far this viewer is on the way there. What they do for it: CoHosting.vue. */
export function useCoHosting() {
  const me = useMe()
  const later = useDelays()
  const people = ref<CoHost[]>([])
  const isWaiting = ref(false)
  /** What the anchor has accepted: this phone films and sends as long as it stands here. */
  const own = ref<{ streamId: string; pushUrl: string }>()
  const isMutedByAnchor = ref(false)
  const isMe = ({ userId }: CoHost) => me.is(userId)
  const player = computed(() => own.value && { userId: me.id!, userSign: people.value.find(isMe)?.userSign ?? '' })

  const hears: SignalHandlers = {
    [Signal.coHostAccepted]({ streamId, pushUrl }) {
      // Whoever has stopped waiting doesn't expect that their camera opens.
      if (!isWaiting.value) return
      isWaiting.value = false
      isMutedByAnchor.value = false
      own.value = { streamId, pushUrl }
    },
    [Signal.coHosts]({ outUserId, commonMixStreamList }) {
      const wasThere = people.value.some(isMe)
      people.value = commonMixStreamList
      const mine = commonMixStreamList.find(isMe)
      if (mine) isMutedByAnchor.value = mine.muted
      else if (wasThere || me.is(outUserId)) own.value = undefined
    },
    [Signal.coHostMuted]: ({ status }) => (isMutedByAnchor.value = status === 1),
  }

  const stopWaiting = () => (isWaiting.value = false)

  return reactive({
    hears,
    others: computed(() => people.value.filter((one) => !isMe(one))),
    addressOf: (person: CoHost) => playAddress(person, player.value),
    isWaiting,
    own,
    isMutedByAnchor,
    wait() {
      isWaiting.value = true
      later('answer', patience, stopWaiting)
    },
    stopWaiting,
    stop: () => (own.value = undefined),
  })
}

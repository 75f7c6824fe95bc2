import { reactive, ref } from 'vue'
import { quietly } from '@/api/accepted'
import { getLiveTipsJoinCircleInfo } from '@/api/live-service'
import type { LiveCircleCard, LiveRoom } from '@/api/records/live'
import { useDelays } from '../room/useDelays'

/** The card that invites viewers into the live's community: soon after they have come, and again every ten minutes. */
export function useCommunityCard(live: () => LiveRoom | undefined) {
  const later = useDelays()
  const circle = ref<LiveCircleCard>()
  const isOpen = ref(false)

  /** The record comes at once: the live may end before the card shows, and its last page has one, too. */
  async function load(circleId: number) {
    circle.value = await quietly(getLiveTipsJoinCircleInfo({ circleId }))
    if (circle.value) later('card', 5000, show)
  }

  function show() {
    isOpen.value = !live()?.isjoin
    later('card', 600_000, show)
  }

  return reactive({ circle, isOpen, load })
}

import { onUnmounted, ref } from 'vue'
import { clock, timeText } from '@/lib/countdown'

/** A moment that goes on by itself. Timers sleep in the background: what has passed follows from the time. */
export function useNow() {
  const now = ref(Date.now())
  const ticks = setInterval(() => (now.value = Date.now()), 1000)
  onUnmounted(() => clearInterval(ticks))
  return now
}

/** As 00:09:59; 100 hours and more take three digits. */
export const runningTime = (time: number) => timeText(Math.max(0, time / 1000))

/** As 04:59. */
export const leftTime = (time: number) => clock(time / 60_000, (time / 1000) % 60)

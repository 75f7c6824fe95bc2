import { onUnmounted, ref } from 'vue'

const two = (count: number) => String(count).padStart(2, '0')
const seconds = (time: number) => Math.floor(time / 1000)

/** A moment that goes on by itself. Timers sleep in the background: what has passed follows from the time. */
export function useNow() {
  const now = ref(Date.now())
  const ticks = setInterval(() => (now.value = Date.now()), 1000)
  onUnmounted(() => clearInterval(ticks))
  return now
}

/** As 00:09:59; 100 hours and more take three digits. */
export function runningTime(time: number) {
  const all = Math.max(0, seconds(time))
  return [Math.floor(all / 3600), Math.floor(all / 60) % 60, all % 60].map(two).join(':')
}

/** As 04:59. */
export const leftTime = (time: number) => `${two(Math.floor(seconds(time) / 60))}:${two(seconds(time) % 60)}`

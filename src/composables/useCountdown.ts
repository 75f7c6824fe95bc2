import { computed, onScopeDispose, ref } from 'vue'

/**
 * Counts down whole seconds, by the clock: after a sleep of the phone the next tick is right again. It ends with the
 * component that uses it.
 */
export function useCountdown() {
  const seconds = ref(0)
  let end = 0
  let ticker: ReturnType<typeof setInterval> | undefined

  function start(from: number) {
    stop()
    end = Date.now() + from * 1000
    seconds.value = from
    if (from > 0) ticker = setInterval(tick, 1000)
  }

  function tick() {
    seconds.value = Math.max(0, Math.round((end - Date.now()) / 1000))
    if (seconds.value === 0) stop()
  }

  const stop = () => clearInterval(ticker)
  onScopeDispose(stop)

  return {
    seconds,
    /** The same, as days, hours, minutes and seconds. */
    parts: computed(() => [
      Math.floor(seconds.value / 86_400),
      Math.floor(seconds.value / 3600) % 24,
      Math.floor(seconds.value / 60) % 60,
      seconds.value % 60,
    ]),
    start,
  }
}

import { onUnmounted } from 'vue'

/**
 * Steps that wait: `later('camera', 3000, () => …)`. One of the same name takes the place of the last, so that what was
 * overtaken doesn't happen, and none happens once the page has gone.
 */
export function useDelays() {
  const waiting = new Map<string, ReturnType<typeof setTimeout>>()
  onUnmounted(() => waiting.forEach(clearTimeout))
  return (name: string, delay: number, step: () => void) => {
    clearTimeout(waiting.get(name))
    waiting.set(name, setTimeout(step, delay))
  }
}

import { onScopeDispose } from 'vue'

/**
 * Steps that wait: `later('camera', 3000, () => …)`. One of the same name takes the place of the last, so that what was
 * overtaken doesn't happen, and none happens once the page has gone, also when an answer that came too late asks for it.
 */
export function useDelays() {
  const waiting = new Map<string, ReturnType<typeof setTimeout>>()
  let isGone = false
  onScopeDispose(() => {
    isGone = true
    waiting.forEach(clearTimeout)
  })
  return (name: string, delay: number, step: () => void) => {
    clearTimeout(waiting.get(name))
    if (!isGone) waiting.set(name, setTimeout(step, delay))
  }
}

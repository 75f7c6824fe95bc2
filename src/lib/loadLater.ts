import { type Component, defineAsyncComponent, getCurrentScope } from 'vue'
import { showTipsModel } from './tips'

/**
 * Loads what is first wanted now, as `untilLoaded(() => import('./large'))`. A line that drops only delays it; where
 * nobody wants it any more, this never ends.
 */
export async function untilLoaded<Part>(
  load: () => Promise<Part>,
  isWanted = () => true,
  failed?: () => unknown,
): Promise<Part> {
  for (let pause = 1000; isWanted(); pause = Math.min(pause * 2, 15_000)) {
    try {
      return await load()
    } catch (failure) {
      console.warn(failure)
      if (pause === 1000) failed?.()
      await new Promise((done) => setTimeout(done, pause))
    }
  }
  return new Promise(() => {})
}

/** A component that loads when it is first wanted: until then, its page is smaller. */
export function laterPart<Part extends Component>(load: () => Promise<{ default: Part }>) {
  const page = getCurrentScope()!
  const isOpen = () => page.active
  return defineAsyncComponent(() => untilLoaded(load, isOpen, () => showTipsModel('网络超时')))
}

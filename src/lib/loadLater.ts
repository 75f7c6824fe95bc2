import { type Component, defineAsyncComponent } from 'vue'
import { showTipsModel } from './tips'

/** Loads what is first wanted now, as `untilLoaded(() => import('./large'))`. A line that drops only delays it. */
export async function untilLoaded<Part>(load: () => Promise<Part>, failed?: () => unknown): Promise<Part> {
  for (let isFirst = true; ; isFirst = false) {
    try {
      return await load()
    } catch (failure) {
      console.warn(failure)
      if (isFirst) failed?.()
      await new Promise((done) => setTimeout(done, 1000))
    }
  }
}

/** A component that loads when it is first wanted: until then, its page is smaller. */
export const laterPart = <Part extends Component>(load: () => Promise<{ default: Part }>) =>
  defineAsyncComponent(() => untilLoaded(load, () => showTipsModel('网络超时')))

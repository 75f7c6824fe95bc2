import { onLoad } from '@dcloudio/uni-app'
import { inject, provide, readonly, ref, type InjectionKey, type Ref } from 'vue'

const lost: InjectionKey<Readonly<Ref<boolean>>> = Symbol('lost')

/**
 * Names, in a page's setup, what its address has to tell: the one thing that the page is about, by one of these names.
 * Without it `Page` says so in place of all else, and leads back.
 */
export function opensWith(...names: string[]) {
  const isLost = ref(false)
  provide(lost, readonly(isLost))
  onLoad((query = {}) => void (isLost.value = !names.some((name) => query[name])))
}

/** For `Page`: whether it has nothing to be about. */
export const useLost = () => inject(lost, ref(false))

import { computed, onUnmounted, reactive, watch } from 'vue'

const covers = reactive(new Set<symbol>())

/** Whether something lies over the page. Players hide then: a phone draws them above everything. */
export const isCovered = computed(() => covers.size > 0)

/** For whatever opens above a page: tells players while it does. */
export function useCover(isOpen: () => boolean) {
  const self = Symbol()
  watch(isOpen, (opens) => (opens ? covers.add(self) : covers.delete(self)), { immediate: true })
  onUnmounted(() => covers.delete(self))
}

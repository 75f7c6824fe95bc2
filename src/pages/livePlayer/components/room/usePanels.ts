import { reactive, ref } from 'vue'

/** One of a room's panels is open at a time: `open('goods')`, and `<GoodsPanel v-bind="panels.of('goods')" />`. */
export function usePanels<Name extends string>() {
  const front = ref<Name>()
  const opened = reactive(new Set<string>())
  const close = (name: Name) => {
    if (front.value === name) front.value = undefined
  }
  function open(name: Name) {
    front.value = name as typeof front.value
    opened.add(name)
  }
  return {
    open,
    /** Until then, a panel needn't load. */
    wasOpened: (name: Name) => opened.has(name),
    close: () => void (front.value = undefined),
    of: (name: Name) => ({
      modelValue: front.value === name,
      'onUpdate:modelValue': (isOpen: boolean) => (isOpen ? open(name) : close(name)),
    }),
  }
}

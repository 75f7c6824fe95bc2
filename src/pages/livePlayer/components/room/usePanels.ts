import { ref } from 'vue'

/** One of a room's panels is open at a time: `open('goods')`, and `<GoodsPanel v-bind="panels.of('goods')" />`. */
export function usePanels<Name extends string>() {
  const front = ref<Name>()
  const close = (name: Name) => {
    if (front.value === name) front.value = undefined
  }
  return {
    open: (name: Name) => void (front.value = name as typeof front.value),
    close: () => void (front.value = undefined),
    of: (name: Name) => ({
      modelValue: front.value === name,
      'onUpdate:modelValue': (isOpen: boolean) => isOpen || close(name),
    }),
  }
}

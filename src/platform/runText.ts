import { ref, watch } from 'vue'

/** A text that is known until the app is closed: browsers reload what was in the background. */
export function runText(name: string) {
  const text = ref(globalThis.sessionStorage?.getItem(name) ?? '')
  watch(text, (latest) => globalThis.sessionStorage?.setItem(name, latest), { flush: 'sync' })
  return text
}

import { customRef, reactive } from 'vue'
import { outlastReload } from '@/platform/reload'
import { useMe } from '@/store/me'

/** By writer and chat. */
const lines: Record<string, string> = reactive(outlastReload('unsaid', () => lines) ?? {})

/** What stands in a chat's field. Its writer finds it there again, also after a reload, until it is sent. */
export function useUnsaid(chat: () => string) {
  const me = useMe()
  /** Whoever's login ends goes on writing until it is renewed. */
  let writer: number | undefined
  const key = () => `${(writer = me.id ?? writer)} ${chat()}`
  // A computed one would no longer follow once its page has closed, while a line is still being sent.
  return customRef<string>(() => ({ get: () => lines[key()] ?? '', set: (line) => (lines[key()] = line) }))
}

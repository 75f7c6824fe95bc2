import { onScopeDispose } from 'vue'

/** What one page tells all others that are open, with what it hands them. */
interface Events {
  /** A card background was chosen. */
  bgCard: void
  /** Goods were left by the back button. */
  isGoods: void
  /** A message was forwarded into a community. */
  msgRefresh: void
  /** A journal post was written. */
  refresh: void
  /** An album was made. `scroll`: the albums come into view. */
  updataData: { scroll: boolean }
  /** Somebody has signed in. */
  wxLoginRefresh: void
}

export const tell = <Name extends keyof Events>(
  event: Name,
  ...value: Events[Name] extends void ? [] : [Events[Name]]
) => uni.$emit(event, ...value)

/** In a page's or component's setup: listens as long as it is there, also while other pages cover it. */
export function hear<Name extends keyof Events>(event: Name, listener: (value: Events[Name]) => void) {
  uni.$on(event, listener)
  onScopeDispose(() => uni.$off(event, listener))
}

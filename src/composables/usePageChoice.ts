import { onShow } from '@dcloudio/uni-app'
import { onScopeDispose } from 'vue'
import { hear, type Events } from '@/app/events'
import { openPage } from '@/app/navigation'

/** Who has a page open that chooses for them, the latest last. */
const waiting: object[] = []

/**
 * A choice that is made on another page, which tells it as `event`. Opens that page; what is chosen there reaches
 * nobody else, though pages below may wait for the same.
 */
export function usePageChoice<Name extends keyof Events>(event: Name, chosen: (choice: Events[Name]) => unknown) {
  const self = {}
  function end() {
    if (waiting.includes(self)) waiting.splice(waiting.indexOf(self))
  }
  onShow(end)
  onScopeDispose(end)
  hear(event, (choice) => waiting[waiting.length - 1] === self && chosen(choice))

  return (...page: Parameters<typeof openPage>) => {
    end()
    waiting.push(self)
    openPage(...page)
  }
}

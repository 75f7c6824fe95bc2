import { onShow } from '@dcloudio/uni-app'
import { onMounted, onScopeDispose } from 'vue'
import { hear, missed, type Events } from '@/app/events'
import { openPage } from '@/app/navigation'
import { formIsThere } from './useKeptForm'

/** Who has a page open that chooses for them, the latest last. That page may have another one choose for itself. */
const waiting: { event: keyof Events }[] = []

/**
 * A choice that is made on another page, which tells it as `event`. Opens that page; what is chosen there reaches
 * nobody else, though pages below may wait for the same.
 */
export function usePageChoice<Name extends keyof Events>(event: Name, chosen: (choice: Events[Name]) => unknown) {
  const self = { event }
  function end() {
    if (waiting.includes(self)) waiting.splice(waiting.indexOf(self))
  }
  onShow(end)
  onScopeDispose(end)
  // A reload of that page has closed this one: built anew, it gets what was chosen there.
  onMounted(async () => {
    const choice = missed(event)
    if (choice === undefined) return
    await formIsThere
    chosen(choice)
  })
  const isLatest = () => waiting.filter((other) => other.event === event).pop() === self
  hear(event, (choice) => isLatest() && chosen(choice))

  return (...page: Parameters<typeof openPage>) => {
    end()
    waiting.push(self)
    openPage(...page)
  }
}

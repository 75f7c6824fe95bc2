import { onScopeDispose } from 'vue'
import { askBeforeTabs } from '@/app/navigation'
import { isConfirmed } from '@/lib/tips'

/** For each open page whose texts would be lost with it: whether there are any. */
const unsaved = new Set<() => boolean>()

const mayClose = async () =>
  ![...unsaved].some((isUnsaved) => isUnsaved()) || isConfirmed('返回将不保存任何信息', '提示')

/** A tab, as the one behind a message's banner, closes all open pages: it asks first where something is unsaved. */
export function useUnsaved(isUnsaved: () => boolean) {
  unsaved.add(isUnsaved)
  const stopAsking = askBeforeTabs(mayClose)
  onScopeDispose(() => {
    unsaved.delete(isUnsaved)
    if (!unsaved.size) stopAsking()
  })
}

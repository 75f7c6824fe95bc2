import { onBackPress, onUnload } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { accepted, Refused } from '@/api/accepted'
import { endLive } from '@/api/live-service'
import { askBeforeTabs, replacePage } from '@/app/navigation'
import { isForCover } from '@/composables/useCover'
import { storage } from '@/lib/storage'
import { isConfirmed, tellFailure, told } from '@/lib/tips'
import { keptLive } from '../room/onAir'

/** All ways in which a live ends, and the anchor's summary after each of them, once. */
export function useEnding(live: () => { liveId: number }) {
  /** Nothing is sent any more. */
  const isOver = ref(false)
  /** An end that began here needs no explanation, even if its answer gets lost. */
  let hasBegunEnd = false
  let ending: Promise<boolean> | undefined

  /** One at a time, whoever begins it. The picture goes on until the backend has agreed. */
  const tryEnd = () =>
    (ending ??= (async () => {
      hasBegunEnd = true
      try {
        await accepted(endLive(live()))
        close()
        return true
      } catch (failure) {
        hasBegunEnd = !(failure instanceof Refused)
        tellFailure(failure)
        return false
      } finally {
        ending = undefined
      }
    })())

  function close() {
    isOver.value = true
    if (keptLive(live().liveId)) storage.remove('liveOnAir')
  }
  /** Whoever looks at another page finds it once they are back. */
  function showSummary() {
    close()
    replacePage('/pages/livePlayer/endLivePush', live())
  }
  async function end() {
    if (await tryEnd()) showSummary()
  }
  /** Somebody else has ended it. */
  async function stopped(content: string, confirmText: string) {
    if (isOver.value) return
    close()
    await told(content, '提示', confirmText)
    showSummary()
  }

  /** It has ended, or another phone gives it: this one may go without a word. */
  const isFree = () => isOver.value || !keptLive(live().liveId)
  const mayLeave = async () => isFree() || ((await isConfirmed('确定要退出当前直播吗？', '提示')) && tryEnd())
  onBackPress((press) => {
    if (isFree() || isForCover(press)) return false
    void mayLeave().then((isDone) => isDone && showSummary())
    return true
  })
  const stopAsking = askBeforeTabs(mayLeave)
  onUnload(() => {
    stopAsking()
    if (!isFree()) void tryEnd()
  })

  async function ask() {
    if (await isConfirmed('是否要结束直播', '提示', { yes: '结束直播' })) await end()
  }

  /** The backend says that it is over. */
  function heard() {
    if (isOver.value) return
    if (hasBegunEnd) showSummary()
    else void stopped('直播已结束！', '确认')
  }

  return { isOver, end, ask, stopped, heard }
}

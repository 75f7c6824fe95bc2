import { onScopeDispose, reactive, ref, watch } from 'vue'
import { userSubmitPraiseNum } from '@/api/live-service'
import type { LiveRoom } from '@/api/records/live'
import { lineKey } from '@/lib/chat/lineKey'
import { useMe } from '@/store/me'
import { askToLogin } from './askToLogin'

/** The viewer's likes: counted at once, sent together once the viewer pauses. */
export function useLikes(live: () => LiveRoom | undefined) {
  const me = useMe()
  const count = ref(0)
  let unsent = 0
  let isSending = false
  /** Until an answer has come, these are the same likes, and perhaps some more. */
  let key = lineKey()
  let firstTap = 0
  let sending: ReturnType<typeof setTimeout>

  watch(
    () => live()?.praiseNum ?? 0,
    (total) => unsent || (count.value = total),
  )

  function like() {
    if (me.isGuest) return askToLogin()
    unsent++
    count.value++
    clearTimeout(sending)
    sending = setTimeout(send, 3000)
  }

  /** What comes meanwhile goes afterwards; what didn't arrive goes with the next ones. */
  async function send() {
    const num = unsent
    const liveId = live()?.liveId
    if (!num || !liveId || isSending) return
    isSending = true
    const answer = await userSubmitPraiseNum({ liveId, num, key }).catch(() => undefined)
    isSending = false
    if (answer?.code !== 0) return
    unsent -= num
    key = lineKey()
    void send()
  }
  onScopeDispose(() => {
    clearTimeout(sending)
    void send()
  })

  /** Taps on the picture pair up: two within 300 ms are a like. */
  function tapPicture() {
    const isSecond = firstTap > 0
    const isQuick = Date.now() - firstTap <= 300
    firstTap = isSecond ? 0 : Date.now()
    if (isSecond && isQuick) void like()
  }

  return reactive({ count, like, tapPicture })
}

import { computed, onUnmounted, reactive, ref } from 'vue'
import { accepted } from '@/api/accepted'
import { getCode } from '@/api/user-service'
import { isMobile } from '@/lib/phoneNumber'
import { showTipsModel } from '@/lib/tips'
import { useAction } from './useAction'

/** Texts a code to a phone. Once it is on its way, the next one has to wait a minute. */
export function useSmsCode(type: Parameters<typeof getCode>[0]['type']) {
  const seconds = ref(0)
  const isSent = ref(false)
  let timer: ReturnType<typeof setInterval>

  function countDown() {
    // By the clock: a phone stops the timers of an app in the background, where the user reads the code.
    const end = Date.now() + 60_000
    const tick = () => {
      seconds.value = Math.max(0, Math.round((end - Date.now()) / 1000))
      if (!seconds.value) clearInterval(timer)
    }
    tick()
    timer = setInterval(tick, 1000)
  }
  onUnmounted(() => clearInterval(timer))

  const sending = useAction(async (phone: string) => {
    if (seconds.value) return
    if (!isMobile(phone)) return void showTipsModel(phone ? '手机号码有误' : '请输入手机号')
    await accepted(getCode({ phone, type }))
    isSent.value = true
    countDown()
  })

  return reactive({
    send: sending.run,
    isSent,
    /** Nothing can be sent right now. */
    isWaiting: computed(() => sending.busy || seconds.value > 0),
    label: computed(() => (seconds.value ? `${seconds.value}S后重发` : '获取验证码')),
  })
}

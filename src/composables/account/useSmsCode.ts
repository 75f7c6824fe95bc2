import { computed, reactive, ref } from 'vue'
import { accepted } from '@/api/accepted'
import { getCode } from '@/api/push-service'
import { isMobile } from '@/lib/phoneNumber'
import { withLoading } from '@/lib/tips'
import { need, useAction } from '@/composables/useAction'
import { useCountdown } from '@/composables/useCountdown'

/** Texts a code to a phone. Once it is on its way, the next one has to wait a minute. */
export function useSmsCode(
  type: Parameters<typeof getCode>[0]['type'],
  labels: { ready: string; waiting: string; /** Said without a phone. */ missing?: string } = {
    ready: '获取验证码',
    waiting: 'S后重发',
  },
) {
  const { seconds, start } = useCountdown()
  const isSent = ref(false)

  const sending = useAction(async (phone: string) => {
    if (seconds.value) return
    need(isMobile(phone), phone ? '手机号码有误' : (labels.missing ?? '请输入手机号'))
    await withLoading(accepted(getCode({ phone, type })))
    isSent.value = true
    start(60)
  })

  return reactive({
    send: sending.run,
    isSent,
    /** Nothing can be sent right now. */
    isWaiting: computed(() => sending.busy || seconds.value > 0),
    label: computed(() => (seconds.value ? `${seconds.value}${labels.waiting}` : labels.ready)),
  })
}

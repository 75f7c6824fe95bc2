import { reactive, ref } from 'vue'
import { accepted } from '@/api/accepted'
import { getUserRealnameCertificationStatus } from '@/api/pay-service'
import { openPage } from '@/app/navigation'
import { storage } from '@/lib/storage'
import { isConfirmed } from '@/lib/tips'
import { useMe } from '@/store/me'

declare module '@/lib/storage' {
  interface Stored {
    /** Certified users, by their id, needn't be asked about again. */
    [certification: `certificationStatus${number}`]: 2
  }
}

/**
 * The gate for certified people: `if (await certification.passes()) …`. All others are led on to their certification;
 * the page has `<CertificationSheet v-model="certification.isChoosing" :join-first="joinForCompany" />` for it.
 */
export function useCertification({ failed = '实名认证失败，请重新认证', remembers = false } = {}) {
  const isChoosing = ref(false)

  async function passes() {
    const key = `certificationStatus${useMe().id!}` as const
    if (storage.get(key) === 2) return true
    const status = await accepted(getUserRealnameCertificationStatus())
    if (status === 2 && remembers) storage.set(key, 2)
    if (status === 2) return true
    if (status === 0 || status === 1) openPage('/pages/dispatchOrder/verify')
    else {
      const question = status === -1 ? '你还未进行实名认证，请先进行实名认证！' : failed
      isChoosing.value = await isConfirmed(question, '提示')
    }
    return false
  }

  return reactive({ isChoosing, passes })
}

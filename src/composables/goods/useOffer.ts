import { shallowRef } from 'vue'
import type { Id } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { backFromHere } from '@/app/navigation'
import { useRecord } from '@/composables/useRecord'
import { secured } from '@/lib/media/secured'
import type { Shareable } from '@/lib/sharing/shareable'
import { showTipsModel } from '@/lib/tips'

/**
 * The goods, or the group buy, that a page is about, and what it shares of them. `arrived` may say that they belong
 * elsewhere. Where they are gone, the user reads it, and a second later the page goes back by itself.
 */
export function useOffer<Offer extends { coverImage: string }>(
  load: (id: Id) => Promise<ApiResponse<Offer>>,
  share: (offer: Offer) => Shareable,
  arrived: (offer: Offer) => boolean = () => true,
) {
  let id: Id = ''
  const shared = shallowRef<Shareable>()
  const offer = useRecord(
    async () => {
      const goBack = backFromHere()
      const answer = await load(id)
      const { code, message, data } = answer
      if (code === 1015 || code === 1016) {
        showTipsModel(message)
        setTimeout(goBack, 1000)
      }
      return data ? { ...answer, data: { ...data, coverImage: secured(data.coverImage) } } : answer
    },
    (loaded) => {
      if (arrived(loaded)) shared.value = share(loaded)
    },
  )
  function show(chosen: Id) {
    id = chosen
    return offer.refresh()
  }
  return { offer, shared, show }
}

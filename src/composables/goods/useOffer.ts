import { shallowRef } from 'vue'
import type { Id } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { leave } from '@/composables/useAction'
import { useRecord } from '@/composables/useRecord'
import { secured } from '@/lib/media/secured'
import type { Shareable } from '@/lib/sharing/shareable'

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
      const answer = await load(id)
      const { data } = answer
      return data ? { ...answer, data: { ...data, coverImage: secured(data.coverImage) } } : answer
    },
    (loaded) => {
      if (arrived(loaded)) shared.value = share(loaded)
    },
    ({ code, message }) => (code === 1015 || code === 1016) && leave(message),
  )
  function show(chosen: Id) {
    id = chosen
    return offer.refresh()
  }
  return { offer, shared, show }
}

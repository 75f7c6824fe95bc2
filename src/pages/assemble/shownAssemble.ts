import { shallowRef } from 'vue'
import { getAssembleInfo } from '@/api/assemble-service'
import type { AssembleMeta } from '@/api/records/assemble'
import type { Id } from '@/api/records/user'
import { backIfGone } from '@/composables/goods/backIfGone'
import { useRecord } from '@/composables/useRecord'
import { assembleShare } from '@/lib/assemble/assembleShare'
import { secured } from '@/lib/media/secured'
import type { Shareable } from '@/lib/sharing/shareable'
import { useMe } from '@/store/me'

/** The group buy that a page is about, and what it shares of it. `arrived` may say that it belongs elsewhere. */
export function useShownAssemble(arrived: (assemble: AssembleMeta) => boolean = () => true) {
  let assembleMetaId: Id = ''
  const shared = shallowRef<Shareable>()
  const assemble = useRecord(
    async () => {
      const answer = await backIfGone(getAssembleInfo({ assembleMetaId, seeUserId: useMe().id }))
      const { data } = answer
      return data ? { ...answer, data: { ...data, coverImage: secured(data.coverImage) } } : answer
    },
    (loaded) => {
      if (arrived(loaded)) shared.value = assembleShare(loaded)
    },
  )
  function show(id: Id) {
    assembleMetaId = id
    return assemble.refresh()
  }
  return { assemble, shared, show }
}

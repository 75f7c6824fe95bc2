import { onUnload } from '@dcloudio/uni-app'
import { quietly } from '@/api/accepted'
import { getAlbumInfo, getLivePlayStatus } from '@/api/album-service'
import type { Album } from '@/api/records/album'
import type { useRecord } from '@/composables/useRecord'
import { viewerOf } from '@/lib/album/passes'

type AlbumRecord = Pick<ReturnType<typeof useRecord<Album>>, 'data' | 'change'>

/** Keeps up with the live of the album that a page is about, until it has ended. */
export function useLiveStatus(record: AlbumRecord) {
  let timer: ReturnType<typeof setInterval> | undefined
  onUnload(() => clearInterval(timer))

  async function ask() {
    const { id, streamName } = record.data!
    const liveStatus = await quietly(getLivePlayStatus({ albumId: id, streamName, ...viewerOf(id) }))
    if (liveStatus === undefined) return
    const isNew = liveStatus !== record.data!.liveStatus
    // Its recording is known only now.
    const ended = isNew && liveStatus === 2 ? await quietly(getAlbumInfo({ id, ...viewerOf(id) })) : record.data!
    if (!ended) return
    if (liveStatus === 2) clearInterval(timer)
    const { videoUrl, videoId } = ended
    if (isNew) record.change(record.data!, { liveStatus, videoUrl, videoId })
  }

  return {
    /** The album has been loaded. */
    follow() {
      if (![0, 1].includes(record.data!.liveStatus)) return
      timer ??= setInterval(ask, 10_000)
      ask()
    },
  }
}

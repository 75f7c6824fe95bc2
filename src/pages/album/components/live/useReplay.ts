import { onUnmounted, reactive, ref } from 'vue'
import { quietly } from '@/api/accepted'
import { getLiveTranscribeVideoList } from '@/api/album-service'
import type { Album } from '@/api/records/album'
import { viewerOf } from '@/lib/album/passes'
import { storage } from '@/lib/storage'
import { useMe } from '@/store/me'

declare module '@/lib/storage' {
  interface Stored {
    /** The seconds that a user, or "wdl" for guests, has seen of an album's recording. */
    [position: `${number | 'wdl'}_${number}_${number}`]: string
  }
}

/** Plays the parts of a recording in their order, and remembers for each user how far they came. */
export function useReplay({ id, videoId, videoUrl }: Pick<Album, 'id' | 'videoId' | 'videoUrl'>) {
  const key = `${useMe().id ?? 'wdl'}_${id}_${videoId}` as const
  const videoSrc = ref(videoUrl)
  const startsAt = ref(Math.floor(Number(storage.get(key))) || 0)

  let further: string[] = []
  // The album names the first part itself.
  quietly(getLiveTranscribeVideoList({ albumId: id, ...viewerOf(id) })).then(
    (videos) => (further = (videos ?? []).slice(1).map((video) => video.videoUrl)),
  )

  let position = startsAt.value
  let isPlaying = false
  let saving: ReturnType<typeof setTimeout> | undefined
  let changing: ReturnType<typeof setTimeout> | undefined
  onUnmounted(() => {
    clearTimeout(saving)
    clearTimeout(changing)
  })

  function save() {
    saving = undefined
    storage.set(key, String(position))
  }

  return reactive({
    /** Empty for a moment between two parts. */
    videoSrc,
    startsAt,
    played: () => (isPlaying = true),
    moved(seconds: number) {
      // A player still tells its last place once it has ended.
      if (!isPlaying) return
      position = Math.floor(seconds)
      saving ??= setTimeout(save, 2000)
    },
    ended() {
      isPlaying = false
      position = 0
      save()
      const next = further.shift()
      if (!next) return
      videoSrc.value = ''
      changing = setTimeout(() => {
        startsAt.value = 0
        videoSrc.value = next
      }, 2000)
    },
  })
}

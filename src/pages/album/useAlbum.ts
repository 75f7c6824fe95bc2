import { reactive, ref } from 'vue'
import { getAlbumInfo } from '@/api/album-service'
import type { Album } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { hasWayBack, startOver, titlePage } from '@/app/navigation'
import { useRecord } from '@/composables/useRecord'
import { viewerOf } from '@/lib/album/passes'
import { told } from '@/lib/tips'
import { useMe } from '@/store/me'

/** Codes of album calls. */
const closed = 2222
const passwordNeeded = 4401

/**
 * The album that a page is about, and the way into it: `isLocked` while its password has to be asked for, which
 * `AlbumGate` does. What the page loads of the album goes through `entering`, which notices that it was closed meanwhile,
 * or got another password.
 */
export function useAlbum(albumId: () => Id, options: { asks?: () => boolean; opened(album: Album): unknown }) {
  const { asks = () => true, opened } = options
  const unlessClosed = closing()
  const isLocked = ref(true)
  let isProved = false

  const record = useRecord(
    async () => takeOver(albumId()) ?? entering(await getAlbumInfo({ id: albumId(), ...viewerOf(albumId()) })),
    (album) => {
      // A page that is being replaced takes no title any more.
      titlePage(album.title)
      isLocked.value = album.privacyStatus === 2 && !useMe().is(album.userId) && asks() && !isProved
      isProved = false
      if (!isLocked.value) opened(album)
    },
  )

  function entering<Data>(answer: ApiResponse<Data>) {
    if (answer.code === passwordNeeded) isLocked.value = true
    return unlessClosed(answer)
  }

  /** With the password, videos come along, too. */
  function unlock() {
    isProved = true
    return record.refresh()
  }

  return reactive({ record, isLocked, entering, unlock })
}

/** What the launch page has only just loaded spares the album's own page a way to the backend. */
let handedOn: Album | undefined
export const handOn = (album: Album) => (handedOn = album)
function takeOver(albumId: Id) {
  const data = handedOn
  handedOn = undefined
  return data?.id === Number(albumId) ? { code: 0, message: '', data } : undefined
}

/** The album whose settings a page shows. It has no form without the record: saving one would replace what is set. */
export function useOwnAlbum(albumId: () => Id, arrived: (album: Album) => unknown) {
  const unlessClosed = closing()
  // Only as the page loads it: closed to an owner whose login has ended, it is still there once they have signed in.
  return useRecord(
    () => getAlbumInfo({ id: albumId(), ...viewerOf(albumId()) }),
    arrived,
    ({ code, message }) => unlessClosed({ code, message, data: undefined }),
  )
}

/** Tells a page's visitor that the album was closed. Several of its calls may hear of it at once. */
function closing() {
  let isTold = false
  async function tellClosed() {
    if (isTold) return
    isTold = true
    await told('相册已关闭', '提示')
    startOver()
  }
  return <Data>(answer: ApiResponse<Data>) => {
    // Where nothing lies behind, the page itself says so.
    if (answer.code === closed && hasWayBack()) void tellClosed()
    return answer
  }
}

import type { AlbumLiveStatus } from '@/api/records/album'
import { table } from '../world'
import type { StoredAlbum } from './albums'

interface Recording {
  id: number
  albumId: number
  videoUrl: string
}

/** The parts in which a live was recorded. */
export const recordings = table<Recording>('albumRecordings')

const films = ['bucket://demo/videos/tea.mp4', 'bucket://demo/videos/lake.mp4']

/** No page starts a live: a camera does, and staff or testers play it. Once it has ended, there are so many recorded `videos`. */
export function setLive(album: StoredAlbum, liveStatus: AlbumLiveStatus, videos = 0) {
  recordings.where('albumId', album.id).forEach(recordings.remove)
  const isOn = [0, 1, 3].includes(liveStatus)
  const parts = liveStatus === 2 ? Array.from({ length: videos }, (_, part) => films[part % films.length]) : []
  const [first] = parts.map((videoUrl) => recordings.add({ albumId: album.id, videoUrl }))
  Object.assign(album, {
    liveStatus,
    streamName: `album${album.id}`,
    playUrl: isOn ? films[0] : '',
    videoUrl: first?.videoUrl ?? '',
    videoId: first?.id ?? 0,
  })
}

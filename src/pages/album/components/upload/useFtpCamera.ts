import { onLoad, onUnload } from '@dcloudio/uni-app'
import { reactive, ref } from 'vue'
import { ftpPassword } from '@/lib/album/ftpPassword'
import { formatTime } from '@/lib/time'
import { tellFailure } from '@/lib/tips'
import { copyReceived, startFtpServer, stopFtpServer } from '@/platform/ftpServer'
import { filesIn, ownFile } from '@/platform/ownFiles'
import type { PictureFile } from '@/platform/types'
import type { CameraPhoto, CameraRoll } from './useCameraRoll'

const thumbnails = 'AlbumIos'
const thumbnailWidth = 400

/** Cameras that send their pictures to a server on this phone, and the pictures that it has kept. */
export function useFtpCamera(roll: CameraRoll) {
  const access = reactive({ ip: '', port: '33011', userName: 'ad', password: ftpPassword() })
  const isConnected = ref(false)

  /** `path` lies below the server's root, and also names the photo. */
  function photoOf(path: string, thumb: string, file: PictureFile, time: number): CameraPhoto {
    const { id } = roll.group
    const fileName = path.split('/').pop()!
    return {
      id: path,
      fileName,
      thumb,
      file: file.path,
      width: file.width,
      height: file.height,
      captureTime: formatTime(time),
      createTime: '',
      groupId: () => id,
      compress: async () => ({
        ...(await copyReceived(path, '', { quality: roll.isRetouched ? 0.99 : 0.65 })),
        type: fileName.split('.').pop()!,
      }),
      state: 'new',
      percent: 0,
    }
  }

  async function receive(received: PictureFile) {
    const { path, size, width, height } = received
    if (!size || path.split('/').includes('..')) return
    const targetWidth = Math.min(width, thumbnailWidth)
    const targetHeight = Math.round((targetWidth * height) / width)
    const thumbnail = await copyReceived(path, thumbnails, { quality: 0.8, targetWidth, targetHeight })
    const { address } = await ownFile(`Home/${path}`)
    // A camera that sends a picture again means the new one.
    roll.photos = roll.photos.filter(({ id }) => id !== path)
    roll.photos.unshift(photoOf(path, thumbnail.path, { ...received, path: address }, Date.now()))
    if (roll.goesAtOnce) roll.upload([roll.photos[0]])
  }

  /** What was received before and isn't in the album yet stands behind the new ones. */
  async function showKept() {
    const uploaded = new Set((await roll.known()).map(({ originalName }) => originalName))
    // Until the first picture came, there is no such folder.
    const kept = await filesIn(`Temp/${thumbnails}`).catch(() => [])
    for (const thumbnail of kept.filter((path) => /\.(jpe?g|png|gif)$/i.test(path)).reverse()) {
      const path = thumbnail.slice(`Temp/${thumbnails}/`.length)
      if (uploaded.has(path.split('/').pop()!)) continue
      try {
        const { address, size, time } = await ownFile(`Home/${path}`)
        const { width, height } = await uni.getImageInfo({ src: address })
        const { address: thumb } = await ownFile(thumbnail)
        if (roll.photos.every(({ id }) => id !== path))
          roll.photos.push(photoOf(path, thumb, { path: address, size, width, height }, time))
      } catch (reason) {
        console.error(`${path} can't be read`, reason)
      }
    }
  }

  onLoad(() => {
    startFtpServer(access, {
      address: (ip) => (access.ip = ip),
      login: () => (isConnected.value = true),
      received: (picture) => receive(picture).catch((reason) => console.error('A picture was lost', reason)),
    })
    showKept().catch(tellFailure)
  })
  onUnload(stopFtpServer)

  return reactive({ access, isConnected })
}

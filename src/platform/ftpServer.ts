/*
 * Plays the FTP server for the virtual phone. Starting it puts a server object into the shared
 * `devices`, where a camera beside the frame logs in and delivers pictures. These are kept under
 * `Home`, from where `copyReceived` later reads them to write smaller copies under `Temp`.
 */
import { compressPicture } from './compressPicture'
import { devices, type FtpServer } from './devices'
import type { CopyOptions, FtpAccess, FtpEvents, PictureFile } from './types'
import { fileOf, keepFile, ownFile } from './virtualFiles'

const measured = async (path: string): Promise<PictureFile> => {
  const { address, size } = await ownFile(path)
  const { width, height } = await uni.getImageInfo({ src: address })
  return { path: address, size, width, height }
}

/** Cameras beside the phone frame send their pictures here, into the folder `Home` of the app's documents. */
export function startFtpServer(access: FtpAccess, events: FtpEvents) {
  // No address is announced then.
  if (devices.ftpFails) return
  const server: FtpServer = {
    login(userName, password) {
      const isRight = userName === access.userName && password === access.password
      if (isRight) events.login()
      return isRight
    },
    async receive(folder, picture) {
      // Surplus slashes vanish: `/a//b/` and `x.jpg` give `a/b/x.jpg`.
      const path = [...folder.split('/').filter(Boolean), picture.name].join('/')
      // Stored before the event, so that whoever hears of the picture can already copy it.
      await keepFile(`Home/${path}`, await fileOf(picture))
      // A picture of size 0 isn't measured: it is reported with the details it came with.
      events.received(picture.size ? { ...(await measured(`Home/${path}`)), path } : { ...picture, path })
    },
  }
  devices.ftp = server
  // `devices` can outlive this page, and would otherwise keep a server whose app is gone.
  addEventListener('pagehide', stopFtpServer)
  events.address(location.hostname)
}

export function stopFtpServer() {
  devices.ftp = undefined
  removeEventListener('pagehide', stopFtpServer)
}

/** A smaller copy of a received picture, below `Temp`, or in a folder there, and under the same name. */
export async function copyReceived(
  picture: string,
  folder: string,
  { quality, targetWidth, targetHeight }: CopyOptions,
): Promise<PictureFile> {
  // Quality is a fraction here but a percentage there: 0.8 becomes 80.
  const options = { quality: quality * 100, compressedWidth: targetWidth, compressedHeight: targetHeight }
  const copy = await compressPicture((await ownFile(`Home/${picture}`)).address, options)
  const path = ['Temp', folder, picture].filter(Boolean).join('/')
  await keepFile(path, new File([await (await fetch(copy)).blob()], picture, { type: 'image/jpeg' }))
  // Only after the copy has been read from this address.
  URL.revokeObjectURL(copy)
  return measured(path)
}

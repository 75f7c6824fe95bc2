/*
 * Plays a camera on the cable: `virtualCamera` answers the app's calls from the photos on
 * `camera.card`, while `camera.tell` turns cable events and new shots into calls of the callbacks
 * that the app has registered. Both send their answers through the one queue of `later`, so these
 * come in the order in which they were queued. An answer due before its callback is registered
 * goes to an empty function and is lost.
 */
import { compressPicture } from './compressPicture'
import { type CableEvent, devices, type LoosePicture, pathOf } from './devices'
import type { UsbCamera } from './types'

const { camera } = devices
type Heard<Name extends keyof UsbCamera> = Parameters<Extract<UsbCamera[Name], (...given: never[]) => unknown>>

let hearState: Heard<'setCameraStatesCallback'>[0] = () => {}
let hearPhotos: Heard<'setReadThumbnailEventCallback'>[0] = () => {}
let hearPicture: Heard<'setReadBigPhotoCallback'>[0] = () => {}
let hearSony: Heard<'setSonyNewPhotoCallback'>[0] = () => {}

/** A camera answers later, and one thing at a time; what it hasn't said when the cable comes out it never says. */
let last = Promise.resolve()
/**
 * Three answers queued together come after about 60, 120 and 180 ms. The cable is checked when an
 * answer's turn comes, not when it is queued; news of the unplugging itself has to pass without
 * it.
 */
const later = (answer: () => void, needsCable = true) =>
  void (last = last.then(async () => {
    await new Promise((done) => setTimeout(done, 60))
    if (camera.isPlugged || !needsCable) answer()
  }))

/** Photos are known by their place on the card. */
const shot = (handle: number | string): LoosePicture | undefined => camera.card[Number(handle)]
const factsOf = (photo: LoosePicture) => {
  const { name: imageName, captureTime: captureDate = '', size, width, height } = photo
  return { imageName, captureDate, size, width, height, path: pathOf(photo) }
}

camera.tell = (event: CableEvent) => {
  // A new shot must already be last on the card: with three photos its handle is 2. On an empty
  // card `photo` is undefined, which the cable events never read.
  const handle = camera.card.length - 1
  const photo = camera.card[handle]
  if (event === 'out') later(() => hearState({ code: 2 }), false)
  if (event === 'in') {
    later(() => hearState({ code: 0 }))
    later(() => hearPhotos(camera.card.length ? { code: 100 } : { code: -103 }))
  }
  // A camera that sends at once delivers the photo's facts and address; otherwise the app gets
  // just the handle and has to ask for the rest.
  if (event === 'shot' && camera.sendsAtOnce)
    later(() => hearSony({ code: 0, data: { ...factsOf(photo), handle, originalUrl: pathOf(photo) } }))
  else if (event === 'shot') later(() => hearPhotos({ code: 101, data: handle }))
}

const virtualCamera: UsbCamera = {
  setCameraStatesCallback: (hear) => (hearState = hear),
  setReadThumbnailEventCallback: (hear) => (hearPhotos = hear),
  setSaveDirectory() {},
  setReadBigPhotoCallback: (hear) => (hearPicture = hear),
  setSonyNewPhotoCallback: (hear) => (hearSony = hear),
  getThumbnail(handle, hear) {
    later(() => {
      const photo = shot(handle)
      hear(photo ? { code: 0, data: { ...factsOf(photo), handler: handle } } : { code: 100001 })
    })
  },
  getBigPhoto(_, handle) {
    later(() => {
      const photo = shot(handle)
      // A handle that isn't on the card is answered like a broken photo, so the app always hears
      // something while the cable is in.
      if (!photo || photo.isBroken) return hearPicture({ code: -1 })
      const { size, width, height } = photo
      hearPicture({ code: 0, data: { handler: handle, path: pathOf(photo), size, width, height } })
    })
  },
  getAllPhotoHandle: () => camera.card.map((_, handle) => handle),
  getConnected: () => camera.isPlugged,
  initSDK: (ready) => later(ready, false),
  releaseSdk() {},
  clearCache() {},
  getSonyAutouploadStatus: (hear) => later(() => hear({ code: 0, data: camera.sendsAtOnce })),
  setSonyAutouploadStatus: (isOn) => (camera.sendsAtOnce = isOn === 1),
}

/** The camera on the phone's cable. */
export const usbCamera = () => virtualCamera

/** A copy of a photo that was read from the camera; `quality` is 1 to 100. */
export async function compressShot(file: string, quality: number) {
  const path = await compressPicture(file, { quality })
  // The size is measured on the copy, not on `file`.
  return { path, size: (await uni.getFileInfo({ filePath: path })).size }
}

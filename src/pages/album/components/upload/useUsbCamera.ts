/*
 * Turns what the camera plugin tells into calls of a reader, which brings the photos into the
 * roll. The callbacks are registered during setup; `onLoad` then restores the album's settings,
 * lets the reader learn what the album has, and starts the SDK or offers an import. Changes of the
 * two switches are stored for each album.
 */
import { onLoad, onUnload } from '@dcloudio/uni-app'
import { reactive, ref, watch } from 'vue'
import { parsed } from '@/lib/outside'
import { storage } from '@/lib/storage'
import { isConfirmed, showTipsModel, tellFailure, told, withLoading } from '@/lib/tips'
import { fileAddress } from '@/platform/ownFiles'
import { usbCamera } from '@/platform/usbCamera'
import { useCameraReader } from './useCameraReader'
import type { CameraRoll } from './useCameraRoll'

declare module '@/lib/storage' {
  interface Stored {
    /** What was set for the uploads into an album, as JSON text; its id follows. */
    [key: `albumStorage${string}`]: string
  }
}

interface Settings {
  id: string
  /** 1: photos go up as they are shot. */
  uploadMode: 0 | 1
  switchBtn: boolean
}

/** A camera on the phone's cable, which comes and goes, and what it tells of its photos. */
export function useUsbCamera(roll: CameraRoll) {
  const camera = usbCamera()
  const isConnected = ref(false)
  /** Sony's own way: the camera sends each photo as it is shot. */
  const sendsAtOnce = ref(false)
  const reader = useCameraReader(camera, roll, isConnected)
  /** The camera goes on telling of its photos when the page has gone. */
  let isOpen = true

  // Both event 100 and `onLoad` can offer the import; while one question stands, another is
  // dropped.
  let isAsking = false
  async function offerImport() {
    if (isAsking) return
    isAsking = true
    const agrees = await isConfirmed('相机已连接是否全部导入相片', '提示')
    isAsking = false
    if (agrees) reader.readAll().catch(tellFailure)
  }

  // `then` runs whatever the answer; with a code other than 0, `sendsAtOnce` stays as it was.
  const followSony = (then = () => {}) =>
    camera.getSonyAutouploadStatus(({ code, data }) => {
      if (code === 0) sendsAtOnce.value = data === true
      then()
    })
  async function start() {
    await new Promise<void>((done) => camera.initSDK(done))
    showTipsModel('初始化成功')
  }

  camera.setCameraStatesCallback(({ code }) => {
    if (code === 2 || code === 7) {
      isConnected.value = false
      reader.stop()
    }
    if (code !== 0) return
    isConnected.value = true
    followSony()
  })
  camera.setReadThumbnailEventCallback(({ code, data }) => {
    if (!isOpen) return
    if (code === -103) {
      showTipsModel('暂时无法获取相机相片，或相机无相片')
      reader.giveUp()
    }
    if (code === 100) {
      isConnected.value = true
      offerImport()
    }
    // Only a missing handle is stopped here; 0 passes.
    if (data === undefined) return
    if (code === 101) reader.readShot(data)
    if (code === 103) reader.read([data])
  })
  // These photos come with both thumbnail and whole picture, so the reader takes them without
  // asking the camera.
  camera.setSonyNewPhotoCallback(({ code, data }) => {
    if (!isOpen || code !== 0 || !data) return
    const { handle, imageName: fileName, captureDate: captureTime, width, height, path, originalUrl } = data
    const files = { thumb: fileAddress(path), file: fileAddress(originalUrl) }
    reader.take(handle, { fileName, captureTime, width, height, ...files })
  })

  onLoad(async ({ id = '' } = {}) => {
    camera.setSaveDirectory(id, () => {})
    const settings = parsed<Settings>(storage.get(`albumStorage${id}`))
    roll.goesAtOnce = settings?.uploadMode === 1
    sendsAtOnce.value = settings?.switchBtn ?? false
    // Awaited before the SDK starts or an import is offered. A failure is told, and the page goes
    // on.
    await withLoading(reader.learn(), '初始化中，请稍等。。。').catch(tellFailure)
    if (!camera.getConnected()) return start()
    isConnected.value = true
    followSony()
    // `followSony` may correct the stored switch during this second, and the next line decides by
    // it: no import is offered if the camera sends by itself.
    await new Promise((done) => setTimeout(done, 1000))
    if (!sendsAtOnce.value) offerImport()
  })
  onUnload(() => {
    isOpen = false
    reader.stop()
    camera.clearCache(() => {})
  })

  // Also runs when the camera's answer changes the switch. Album 5 may get
  // {"id":"5","uploadMode":1,"switchBtn":false} under `albumStorage5`, the key that `onLoad`
  // reads.
  watch(
    () => [roll.goesAtOnce, sendsAtOnce.value],
    () => {
      const settings: Settings = {
        id: roll.albumId,
        uploadMode: roll.goesAtOnce ? 1 : 0,
        switchBtn: sendsAtOnce.value,
      }
      storage.set(`albumStorage${roll.albumId}`, JSON.stringify(settings))
    },
  )

  async function flipSony() {
    sendsAtOnce.value = !sendsAtOnce.value
    // Kept from before the message, since an answer of the camera can change `sendsAtOnce` while
    // it is open.
    const isOn = sendsAtOnce.value
    await told('修改后需要断开相机连接，切换相机‘USB连接’后重新连接相机', '重要提醒', '知道了')
    camera.setSonyAutouploadStatus(isOn ? 1 : 0, () => {})
    if (!isOn) return
    reader.stop()
    // Only if the switch is still on after the camera was asked is the SDK released, started anew
    // a second later, and the mode set again.
    followSony(() => {
      if (!sendsAtOnce.value) return
      camera.releaseSdk(() => {})
      setTimeout(() => start().then(() => camera.setSonyAutouploadStatus(1, () => {})), 1000)
    })
  }

  return reactive({ isConnected, sendsAtOnce, flipSony })
}

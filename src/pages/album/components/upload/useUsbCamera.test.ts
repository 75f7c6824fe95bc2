/*
 * Plays the camera's side of `useUsbCamera`: the mocked plugin keeps the callbacks that the page
 * registers, and the tests call them with codes and pictures. Thumbnails are answered at once, but
 * whole pictures are only noted in `asked` until a test delivers them, so that answers can come
 * late or out of order.
 */
import { expect, test, vi } from 'vitest'
import { reactive, ref } from 'vue'
import type { UsbCamera } from '@/platform/types'
import { usbCamera } from '@/platform/usbCamera'
import { useCameraReader } from './useCameraReader'
import type { CameraRoll } from './useCameraRoll'
import { useUsbCamera } from './useUsbCamera'

/**
 * The callback that a setter of the plugin takes, so that the fake calls stay true to its type.
 */
type Hear<Name extends keyof UsbCamera> = Parameters<UsbCamera[Name]>[0]

/** What the camera can tell, the whole pictures that it was asked for, and the end of the page. */
const world = vi.hoisted(() => ({
  asked: [] as string[],
  unload: () => {},
  state: undefined as unknown,
  event: undefined as unknown,
  picture: undefined as unknown,
}))
const tellState = (code: number) => (world.state as Hear<'setCameraStatesCallback'>)({ code })
const tellEvent = (code: number, data?: number) =>
  (world.event as Hear<'setReadThumbnailEventCallback'>)({ code, data })
const tellPicture = (handler: number) =>
  (world.picture as Hear<'setReadBigPhotoCallback'>)({
    code: 0,
    data: { handler, path: `${handler}.jpg`, size: 1, width: 3, height: 2 },
  })

vi.mock('@dcloudio/uni-app', () => ({
  // Does nothing, so no settings are restored and no import is offered; the tests begin with the
  // callbacks alone.
  onLoad() {},
  onReady() {},
  onUnload: (leave: () => void) => (world.unload = leave),
}))
vi.mock('@/platform/ownFiles', () => ({ fileAddress: (path: string) => path }))
vi.mock('@/platform/usbCamera', () => ({
  usbCamera: (): Partial<UsbCamera> => ({
    setCameraStatesCallback: (hear) => (world.state = hear),
    setReadThumbnailEventCallback: (hear) => (world.event = hear),
    setReadBigPhotoCallback: (hear) => (world.picture = hear),
    setSonyNewPhotoCallback() {},
    getSonyAutouploadStatus() {},
    clearCache() {},
    getThumbnail: (handle, hear) =>
      hear({
        code: 0,
        data: { handler: handle, imageName: handle, captureDate: '', path: handle, size: 1, width: 3, height: 2 },
      }),
    // Left without an answer: the test chooses when `tellPicture` brings it.
    getBigPhoto: (_, handle) => void world.asked.push(handle),
  }),
}))

function openPage() {
  world.asked = []
  const upload = vi.fn()
  const roll = reactive({ photos: [], shown: [], goesAtOnce: true, upload }) as unknown as CameraRoll
  useUsbCamera(roll)
  // Code 0 connects the camera, without which the page would start as disconnected.
  tellState(0)
  return { roll, upload }
}

test('what is shot after the page was left stays on the camera', () => {
  const { upload } = openPage()
  tellEvent(101, 1)
  tellPicture(1)
  expect(upload).toHaveBeenCalledOnce()
  world.unload()
  // Photo 2 is told after the page has closed, so only photo 1 was ever asked for.
  tellEvent(101, 2)
  expect(world.asked).toEqual(['1'])
})

test('a picture that comes late, after the cable was out, holds up none of those that are asked for now', () => {
  const { roll } = openPage()
  tellEvent(101, 1)
  // Code 2 takes the cable out while photo 1 is still on its way, and code 0 puts it back.
  tellState(2)
  tellState(0)
  tellEvent(101, 2)
  tellEvent(101, 1)
  // This may be the late answer to the first request, ahead of photo 2. Though 1 is told twice and
  // delivered twice, it must stand in the roll once.
  tellPicture(1)
  tellPicture(2)
  tellPicture(1)
  expect(roll.photos.map(({ file }) => file)).toEqual(['1.jpg', '2.jpg'])
})

test('what the album has doesn’t go up again, also where nobody has imported anything', async () => {
  const { roll, upload } = openPage()
  roll.known = async () => [{ originalName: '1', originalPhotoTime: '' }]
  // A reader of its own, as the page's `learn` runs in the `onLoad` that is mocked away.
  const reader = useCameraReader(usbCamera(), roll, ref(true))
  await reader.learn()
  reader.readShot(1)
  // Both ways in are tried, a shot that has to be read and a photo that Sony sends; neither may
  // add or upload it.
  reader.take(1, { fileName: '1', captureTime: '' })
  expect([roll.photos, upload.mock.calls]).toEqual([[], []])
})

/*
 * Runs `choosePictures` with a stubbed picker and a compressor that only appends `.jpg`, so each
 * path shows whether its picture was converted.
 */
import { expect, test, vi } from 'vitest'
import { choosePictures } from './pickPictures'

// Vitest lifts these mocks above the imports. The empty ones suffice because `permission: null`
// skips `askPermission` and nothing is uploaded.
vi.mock('@/lib/media/uploadImage', () => ({}))
vi.mock('sard-uniapp/components/crop-image-agent', () => ({}))
vi.mock('@/lib/media/preparePicture', () => ({}))
vi.mock('@/lib/phone/permission', () => ({}))
vi.mock('@/platform/compressPicture', () => ({ compressPicture: async (path: string) => `${path}.jpg` }))

test('photos in an iPhone’s own format arrive as JPEGs, under their names', async () => {
  const tempFiles = [{ path: '_doc/IMG_1.HEIC' }, { path: '_doc/2.png' }]
  vi.stubGlobal('uni', {
    chooseImage: ({ success }: UniApp.ChooseImageOptions) => success!({ tempFiles } as never),
    showLoading() {},
    hideLoading() {},
  })
  // The PNG comes back as it was chosen, without a name or type added.
  expect(await choosePictures({ permission: null, count: 2 })).toEqual([
    { path: '_doc/IMG_1.HEIC.jpg', name: 'IMG_1.HEIC', type: 'jpg' },
    { path: '_doc/2.png' },
  ])
})

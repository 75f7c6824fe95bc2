import { copyFileSync, mkdirSync } from 'node:fs'
import { dirname } from 'node:path'
import type { Answer, Handset } from './handset'

/** The plugins through which photos come from the gallery and from cameras; each has one picture. */
export function cameraModules({ person, did, pack }: Handset, place: (path: string) => string) {
  const facts = { size: 4000, width: 120, height: 80 }
  const picture = () => ({ path: place(person.album[0]), ...facts })
  const gallery = {
    checkPermission: (done: Answer) => done({ status: person.agrees ? 200 : 401 }),
    getGalleryImages: (_: object, done: Answer) => done({ status: 200, total: 1, data: [picture()] }),
  }
  /** Puts the picture among the app's own files. */
  function write(path: string) {
    mkdirSync(dirname(place(path)), { recursive: true })
    copyFileSync(picture().path, place(path))
    return place(path)
  }

  return {
    'vutet-getGalleryImages': gallery,
    'dcp-Gallery': gallery,
    'XM-Album2': {
      readAllAlbum: (done: Answer) => done(JSON.stringify({ data: [{ images: [picture().path] }, {}] })),
    },
    img_compress: {
      compress: (path: string, _: string, quality: number, done: Answer) =>
        done({ success: quality > 0, data: { path, imageSize: facts.size } }),
    },
    'AThree-ftpServer': {
      start({ port, baseDir }: { port: string; baseDir: string }, tell: Answer) {
        did('ftp server', port)
        pack.touch('cameras nearby')
        tell({ type: 'onStart', ip: '192.168.1.7' })
        tell({ type: 'onLogin' })
        // iOS writes the same folder in two ways, and a camera may call one of its own like the root.
        const path = `/private${write(`_doc/${baseDir}/Home/1.jpg`)}`
        tell({ type: 'onReceive', info: { ...facts, path, fileName: '1.jpg' } })
      },
      stop: (_: object, done: Answer) => (did('ftp server stopped'), done()),
      compressImage: ({ dir, path }: { dir: string; path: string }, done: Answer) =>
        done({ info: { ...facts, path: write(`_doc/Temp/${dir}/${path.split('/').pop()}`) } }),
    },
    'camera-otg': {
      setCameraStatesCallback() {},
      setReadThumbnailEventCallback() {},
      setReadBigPhotoCallback() {},
      setSonyNewPhotoCallback() {},
      setSaveDirectory() {},
      getConnected: () => false,
      initSDK: (done: Answer) => done(),
      releaseSdk() {},
      clearCache() {},
      getSonyAutouploadStatus: (done: Answer) => done({ code: 0, data: false }),
    },
  }
}

import type { Answer, Handset } from './handset'

/** The plugins through which photos come from the gallery and from cameras; each has one picture. */
export function cameraModules({ person, did }: Handset, place: (path: string) => string) {
  const facts = { size: 4000, width: 120, height: 80 }
  const picture = () => ({ path: place(person.album[0]), ...facts })
  const gallery = {
    checkPermission: (done: Answer) => done({ status: person.agrees ? 200 : 401 }),
    getGalleryImages: (_: object, done: Answer) => done({ status: 200, total: 1, data: [picture()] }),
  }
  const heard: Record<string, Answer> = {}
  const keep = (name: string) => (answer: Answer) => void (heard[name] = answer)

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
        tell({ type: 'onStart', ip: '192.168.1.7' })
        tell({ type: 'onLogin' })
        // iOS writes the same folder in two ways, and a camera may call one of its own like the root.
        const path = `/private${place(`_doc/${baseDir}/Home/1.jpg`)}`
        tell({ type: 'onReceive', info: { ...facts, path, fileName: '1.jpg' } })
      },
      stop: (_: object, done: Answer) => (did('ftp server stopped'), done()),
      compressImage: ({ dir, path }: { dir: string; path: string }, done: Answer) =>
        done({ info: { ...facts, path: place(`_doc/Temp/${dir}/${path.split('/').pop()}`) } }),
    },
    'camera-otg': {
      setCameraStatesCallback: keep('state'),
      setReadThumbnailEventCallback: keep('photos'),
      setReadBigPhotoCallback: keep('picture'),
      setSonyNewPhotoCallback: keep('Sony'),
      setSaveDirectory() {},
      getConnected: () => false,
      initSDK: (done: Answer) => done(),
      releaseSdk() {},
      clearCache() {},
      getSonyAutouploadStatus: (done: Answer) => done({ code: 0, data: false }),
    },
  }
}

/*
 * Runs the phone's FTP server through a native plugin and makes smaller copies of what it
 * received. Received pictures are reported by their path below the root folder, and `copyReceived`
 * takes that same path and puts the root before it again.
 */
import { within } from '@/lib/within'
import { fileAddress } from './ownFiles'
import type { CopyOptions, FtpAccess, FtpEvents, PictureFile } from './types'

type Written = PictureFile & { fileName: string }

interface FtpPlugin {
  start(
    options: { isAnonymous: boolean; port: string; userName: string; userPwd: string; baseDir: string },
    hear: (event: { type: string; ip?: string; info?: Written }) => void,
    fail: (reason: unknown) => void,
  ): void
  stop(options: object, done: () => void): void
  compressImage(options: CopyOptions & { dir: string; path: string }, done: (answer: { info?: Written }) => void): void
}
const plugin = () => uni.requireNativePlugin('AThree-ftpServer') as FtpPlugin

/**
 * Ends in a slash, so what follows it in a full path is already relative, and a relative path can
 * simply be appended.
 */
const root = () => plus.io.convertLocalFileSystemURL('_doc/Home/')!

export function startFtpServer({ port, userName, password }: FtpAccess, events: FtpEvents) {
  plugin().start(
    { isAnonymous: false, port, userName, userPwd: password, baseDir: 'Home' },
    ({ type, ip, info }) => {
      // Looked at for every event, whatever its type.
      if (ip) events.address(ip)
      if (type === 'onLogin') events.login()
      // Folders may bear any name, also that of the root; iOS writes other things before it.
      if (type === 'onReceive' && info)
        events.received({ ...info, path: info.path.split(root()).slice(1).join(root()) })
    },
    (reason) => console.error('The FTP server does not start', reason),
  )
}

export const stopFtpServer = () => plugin().stop({}, () => {})

export async function copyReceived(picture: string, folder: string, options: CopyOptions): Promise<PictureFile> {
  // The copy keeps the picture's subfolders: `a/b/x.jpg` with the folder `small` goes to
  // `small/a/b`. Empty parts drop out, so no stray slash arises.
  const dir = [folder, ...picture.split('/').slice(0, -1)].filter(Boolean).join('/')
  const made = new Promise<PictureFile>((resolve, reject) =>
    plugin().compressImage({ ...options, dir, path: root() + picture }, ({ info }) =>
      info ? resolve({ ...info, path: fileAddress(info.path) }) : reject({ message: '无法读取相片' }),
    ),
  )
  // The plugin says nothing about what it can't read.
  return within(30_000, made)
}

import { storage } from '@/lib/storage'

declare module '@/lib/storage' {
  interface Stored {
    ftpPassword: string
  }
}

/** What cameras log in with: the app's setting, or else a number of this phone's own, made once. */
export function ftpPassword() {
  const password = import.meta.env.VITE_FTP_PASSWORD || storage.get('ftpPassword') || Math.random().toFixed(6).slice(2)
  storage.set('ftpPassword', password)
  return password
}

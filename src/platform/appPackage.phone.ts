import { os } from './device'

export const installedVersion = () => plus.runtime.version ?? ''

export const openOutside = (address: string) => plus.runtime.openURL(address)

/** Takes the path of a downloaded package. */
export const installPackage = (path: string) =>
  new Promise<void>((resolve, reject) => plus.runtime.install(path, {}, () => resolve(), reject))

export function quitApp() {
  if (os() === 'android') return plus.runtime.quit()
  // iOS knows no quitting; this ends the process.
  const application = plus.ios.importClass('UIApplication') as unknown as {
    sharedApplication(): { performSelector(name: string): void }
  }
  application.sharedApplication().performSelector('exit')
}

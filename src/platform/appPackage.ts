import { versionName } from '@/manifest.json'
import { virtualPhone } from './virtualPhone'

/** The browser plays a phone on which the app is installed. */
export const installedVersion = () => versionName

/** Opens an address in the phone's browser. */
export const openOutside = (address: string) => virtualPhone.did('open outside', address)

/** Takes the path of a downloaded package. */
export const installPackage = async (path: string) => virtualPhone.did('install', path)

/** Ends the app. */
export const quitApp = () => virtualPhone.did('quit', '')

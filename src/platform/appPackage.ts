import { virtualPhone } from './virtualPhone'

/** The browser plays a phone on which the app is installed. */
export const installedVersion = () => '3.13'

export const openOutside = (address: string) => virtualPhone.did('open outside', address)

/** Takes the path of a downloaded package. */
export const installPackage = async (path: string) => virtualPhone.did('install', path)

export const quitApp = () => virtualPhone.did('quit', '')

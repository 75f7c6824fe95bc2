import { virtualPhone } from './virtualPhone'

/** Whether the phone has another app. */
export const isInstalled = (_app: { pname: string; action: string }) => virtualPhone.settings.mapApps === 'all'

import { virtualPhone } from './virtualPhone'

export const isInstalled = (_app: { pname: string; action: string }) => virtualPhone.settings.mapApps === 'all'

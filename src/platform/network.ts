import { virtualPhone } from './virtualPhone'

/** How the phone is connected: "wifi", "none", or by which mobile network. */
export const networkType = async () => virtualPhone.settings.network as string

/** Browsers have no such switch that holds: a page that plays keeps its screen on by itself. */
export const keepScreenOn = (_isOn: boolean) => {}

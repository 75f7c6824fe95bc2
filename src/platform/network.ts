import { virtualPhone } from './virtualPhone'

/** How the phone is connected: "wifi", "none", or by which mobile network. */
export const networkType = async () => (navigator.onLine ? virtualPhone.settings.network : 'none') as string

/** Each change, with what `networkType` answers then; answers how to stop listening. */
export function onNetworkChange(changed: (type: string) => void) {
  const tell = () => void networkType().then(changed)
  const events = ['online', 'offline']
  events.forEach((event) => addEventListener(event, tell))
  return () => events.forEach((event) => removeEventListener(event, tell))
}

/** Browsers have no such switch that holds: a page that plays keeps its screen on by itself. */
export const keepScreenOn = (_isOn: boolean) => {}

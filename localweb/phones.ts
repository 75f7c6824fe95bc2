import type { UserInfo } from '../src/api/records/user'
import type {} from '../src/platform/virtualPhone'
import { make } from './elements'

/** The app's own window, with the page framework in it. */
type Phone = Window & { uni?: UniApp.Uni }

export const phones = document.getElementById('phones')!
export const frames = () => [...phones.querySelectorAll('iframe')]
export const virtualPhones = () => frames().map((frame) => frame.contentWindow!.virtualPhone)

let inHand: HTMLIFrameElement

function take(frame: HTMLIFrameElement) {
  inHand = frame
  frames().forEach((other) => other.classList.toggle('in-hand', other === frame))
}

export const phoneInHand = () => inHand.contentWindow!.virtualPhone

/** Each phone keeps its storage under its name, so that two people can talk to each other. */
export function addPhone() {
  const frame = make('iframe', { name: `phone ${phones.childElementCount + 1}`, src: `/${location.hash}` })
  frame.addEventListener('load', () => frame.contentWindow!.addEventListener('pointerdown', () => take(frame), true))
  phones.append(frame)
  take(frame)
}

/** On the phone touched last, opens the app anew, as a link from outside or a scanned code would. */
export function restart(link = '', hash = '', frame = inHand) {
  const query = new URLSearchParams({ launch: link, at: String(Date.now()) })
  frame.contentWindow!.location.replace(`/?${query}${hash}`)
}

/** Puts the phone touched last into the hands of this user, or of a visitor. */
export async function handTo(user?: UserInfo & { token: string }, frame = inHand) {
  const phone = frame.contentWindow as unknown as Phone
  // It may still be starting.
  while (!phone.uni) await new Promise((resolve) => setTimeout(resolve, 100))
  const { uni } = phone
  uni.clearStorageSync()
  uni.setStorageSync('launchFlag', true)
  if (user) {
    uni.setStorageSync('userInfo', user)
    uni.setStorageSync('token', user.token)
  }
  restart('', '', frame)
}

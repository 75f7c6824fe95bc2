import { virtualPhone } from './virtualPhone'

/** A browser leaves the call to whatever on this machine can dial. */
export function callPhone(phoneNumber: string) {
  virtualPhone.did('phone call', phoneNumber)
  uni.makePhoneCall({ phoneNumber })
}

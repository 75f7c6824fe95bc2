import { service } from './service'
import type { LoginInfo, UserInfo } from './records/user'

export interface Device {
  loginDevice: 'iphone' | 'android' | 'wxxcx' | ''
  loginDeviceBrand: string
  /** The device, as the push service names it. */
  deviceId: string
}

const user = service('user-service/user')

/** 1010: no such account; 1011: no password set yet. */
export const passwordLogin = user.unsigned<{ phone: string; password: string } & Device, LoginInfo>('passwordLogin')
/** 1003, 1018: the login has to be renewed. */
export const getUserInfo = user.signed<void, UserInfo>('getUserInfo')

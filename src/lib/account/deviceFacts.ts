import type { Device } from '@/api/user-service'
import { brand, os } from '@/platform/device'
import { useStore } from '@/store'

const loginDevices = { ios: 'iphone', android: 'android' } as const

/** What every login tells about the phone. */
export const deviceFacts = (unknownBrand = '暂无'): Device => ({
  loginDevice: loginDevices[os()] ?? '',
  loginDeviceBrand: brand() || unknownBrand,
  deviceId: useStore().clientid || '暂无',
})

import { readFileSync } from 'node:fs'
import type { Handset } from './handset'

type Names = Record<string, unknown>
interface Manifest {
  versionName: string
  'app-plus': {
    webView: { minUserAgentVersion: string }
    screenOrientation: string[]
    modules: Names
    nativePlugins: Names
    distribute: {
      android: {
        schemes?: string
        targetSdkVersion?: number
        abiFilters: string[]
        permissionExternalStorage: object
        permissionPhoneState: object
        permissions: string[]
      }
      ios: {
        devices: string
        deploymentTarget: string
        urltypes?: string
        urlschemewhitelist?: string
        capabilities: { entitlements: Record<string, string[]> }
        privacyDescription: Names
      }
      icons: { android: Record<string, string>; ios: { appstore: string; iphone: Record<string, string> } }
      sdkConfigs: Record<string, Record<string, { __platform__?: string[]; UniversalLinks?: string }> | undefined>
    }
  }
}
export const manifest = JSON.parse(readFileSync('src/manifest.json', 'utf8')) as Manifest

/** What the packer declares by itself: for every Android app, and for one with such a module. */
const declaredFor: Record<string, string[]> = {
  any: ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'],
  Contacts: ['READ_CONTACTS', 'WRITE_CONTACTS'],
  Maps: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'],
}

/** Keys without which the packer leaves a service out, or another app can't lead back to this one on an iPhone. */
const neededFor: Record<string, string[]> = {
  'maps.amap': ['appkey_ios', 'appkey_android'],
  'oauth.weixin': ['appid', 'UniversalLinks'],
  'share.qq': ['appid', 'UniversalLinks'],
  'share.sina': ['appkey', 'redirect_uri', 'UniversalLinks'],
  'share.weixin': ['appid', 'UniversalLinks'],
}

/** What belongs to the phone's owner: Android wants it declared, and an iPhone ends an app that doesn't say why. */
const guarded = {
  'the album': ['READ_MEDIA_IMAGES', 'NSPhotoLibraryUsageDescription'],
  'a video of the album': ['READ_MEDIA_VIDEO', 'NSPhotoLibraryUsageDescription'],
  'a new picture in the album': ['', 'NSPhotoLibraryAddUsageDescription'],
  'the camera': ['CAMERA', 'NSCameraUsageDescription'],
  'the microphone': ['RECORD_AUDIO', 'NSMicrophoneUsageDescription'],
  'the address book': ['WRITE_CONTACTS', 'NSContactsUsageDescription'],
  'the position': ['ACCESS_FINE_LOCATION', 'NSLocationWhenInUseUsageDescription'],
  'cameras nearby': ['', 'NSLocalNetworkUsageDescription'],
  'a call': ['CALL_PHONE', ''],
  notifications: ['POST_NOTIFICATIONS', ''],
}

/** What a phone lets the app do, packed as its manifest says. */
export function packaging(os: Handset['os'], version: number, fault: (text: string) => void) {
  const { modules, nativePlugins, distribute } = manifest['app-plus']
  const { android, ios, sdkConfigs } = distribute
  const isNew = version >= 13 && (android.targetSdkVersion ?? 0) >= 33
  const added = Object.entries(declaredFor).flatMap(([module, names]) =>
    module === 'any' || module in modules ? names : [],
  )
  const isDeclared = (name: string) =>
    added.includes(name) || android.permissions.includes(`<uses-permission android:name="android.permission.${name}"/>`)
  const isOffered = (kind: string, name: string) => {
    const { __platform__: systems, ...keys } = sdkConfigs[kind]?.[name] ?? { __platform__: [] }
    const isHere = !systems || systems.includes(os.toLowerCase())
    return isHere && (neededFor[`${kind}.${name}`] ?? []).every((key) => keys[key as keyof typeof keys])
  }

  return {
    nativePlugins,
    /** Some modules are nothing without a service that the package names. */
    has: (module: string) =>
      module in modules &&
      (!['Geolocation', 'Maps', 'Push'].includes(module) ||
        Object.keys(sdkConfigs[module.toLowerCase()] ?? {}).some((name) => isOffered(module.toLowerCase(), name))),
    /** Of these services, those that the package was given keys for. */
    offered: <Service extends { id: string }>(kind: 'oauth' | 'payment' | 'share', services: Record<string, Service>) =>
      Object.entries(services).flatMap(([name, service]) => (isOffered(kind, name) ? service : [])),
    touch(what: keyof typeof guarded) {
      const [permission, purpose] = guarded[what]
      const isOpen = os === 'iOS' ? !purpose || ios.privacyDescription[purpose] : !permission || isDeclared(permission)
      if (!isOpen) fault(`the package may not use ${what}`)
    },
    /** Android 13 knows no permission for files any more, and takes the exact position only with the rough one. */
    canGrant: (name: string, asked: string[]) =>
      isDeclared(name) &&
      !(isNew && name.endsWith('_EXTERNAL_STORAGE')) &&
      !(!isNew && /^(READ_MEDIA_|POST_NOTIFICATIONS)/.test(name)) &&
      !(name === 'ACCESS_FINE_LOCATION' && !asked.includes('ACCESS_COARSE_LOCATION')),
    opensBy: (link: string) =>
      (os === 'iOS' ? ios.urltypes : android.schemes)?.split(',').includes(link.split(':')[0]) ?? false,
    mayLookFor: (scheme: string) => ios.urlschemewhitelist?.split(',').includes(scheme.split(':')[0]) ?? false,
  }
}

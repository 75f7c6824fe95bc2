import type { PushPayload } from '@/api/records/push'
import { isMiniProgram } from './ownStore'

/**
 * A browser can't receive a push, open WeChat or ask for a permission; this stand-in for a phone can.
 * The page beside the phone frame and the browser tests turn its knobs as `window.virtualPhone`.
 */
interface Settings {
  os: 'android' | 'ios'
  brand: string
  /** How the phone answers when a permission is asked for. */
  permission: 'granted' | 'refused' | 'refused for good' | 'fails' | 'ask me'
  notificationsAllowed: boolean
  hasWeChat: boolean
  /** How the phone's owner answers when the app asks WeChat for the profile or the phone number. */
  weChatGrant: 'granted' | 'refused' | 'ask me'
  /** The number that the owner's WeChat account belongs to. */
  weChatPhone: string
  /** What becomes of things that are handed to WeChat, QQ or Weibo. */
  sharing: 'succeeds' | 'fails' | 'ask me'
  /** What happens to pictures that the app saves to the photo album. */
  album: 'open' | 'closed' | 'misses the file'
  /** Whether the app may write into the address book. */
  contacts: 'open' | 'closed'
  /** Where the phone is: where this machine is, as far as the browser tells; always at the same place; it can't say. */
  position: 'own' | 'fixed' | 'none'
  /** Which map apps are installed. */
  mapApps: 'all' | 'none'
  /** How the phone is connected; desktop browsers never say. */
  network: 'wifi' | '4g' | 'none'
  clientId: string
}

interface Events {
  push: PushPayload
  /** A notification was tapped. */
  tap: PushPayload
  /** "Share" was chosen in the page's menu. */
  menuShare: void
  /** The phone did something that shows outside the app: a notification, a badge, something shared. */
  done: Deed
}

interface Deed {
  what: string
  details: unknown
}

/** The session's storage, since a logout empties the other one. The mini program runs on the same phone. */
const key = `virtual phone ${isMiniProgram ? parent.name : window.name}`

const settings: Settings = {
  os: 'android',
  brand: 'Browser',
  permission: 'granted',
  notificationsAllowed: true,
  hasWeChat: true,
  weChatGrant: 'ask me',
  weChatPhone: '13800000001',
  // Beside the phone frame sits somebody who wants to see what is shared.
  sharing: self === top ? 'succeeds' : 'ask me',
  album: 'open',
  contacts: 'open',
  position: 'own',
  mapApps: 'all',
  network: 'wifi',
  clientId: crypto.getRandomValues(new Uint32Array(2)).join(''),
  ...JSON.parse(sessionStorage.getItem(key) ?? '{}'),
}

const listeners: { [Name in keyof Events]: ((value: Events[Name]) => void)[] } = {
  push: [],
  tap: [],
  menuShare: [],
  done: [],
}

/** Plays the phone in a browser, and keeps a record of what it was asked to do. */
export const virtualPhone = {
  settings,
  /** All that the phone did outside the app, the latest last. */
  deeds: [] as Deed[],

  set(change: Partial<Settings>) {
    const { network } = settings
    Object.assign(settings, change)
    sessionStorage.setItem(key, JSON.stringify(settings))
    if (settings.network !== network) dispatchEvent(new Event(settings.network === 'none' ? 'offline' : 'online'))
  },

  on<Name extends keyof Events>(event: Name, listener: (value: Events[Name]) => void) {
    listeners[event].push(listener)
  },

  emit<Name extends keyof Events>(event: Name, value: Events[Name]) {
    listeners[event].forEach((listener) => listener(value))
  },

  /** Another app comes to the front, or this one does again. */
  cover(isCovered: boolean) {
    Object.defineProperty(document, 'visibilityState', { value: isCovered ? 'hidden' : 'visible', configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  },

  did(what: string, details: unknown) {
    const deed = { what, details }
    this.deeds.push(deed)
    this.emit('done', deed)
  },
}

declare global {
  interface Window {
    virtualPhone: typeof virtualPhone
  }
}
window.virtualPhone = virtualPhone

// The push service knows the phone by the same id after a reload.
virtualPhone.set({})

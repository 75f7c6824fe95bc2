import type { packaging } from './packaging'
import type { Screen } from './screen'

/** The framework knows the shapes of what the phone hands over. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Answer = (value?: any) => void

/** What all services of the phone share. */
export interface Handset {
  os: 'Android' | 'iOS'
  version: number
  /** The app's own files. */
  bundle: string
  screen: Screen
  /** What the phone has done for the app, in order: `['dial', '400-555-0100']`. */
  deeds: unknown[][]
  did(...deed: unknown[]): void
  /** A test fails on whatever comes here. */
  fault(text: string): void
  person: Person
  pack: ReturnType<typeof packaging>
}

/** What the one who holds the phone does when asked. */
export interface Person {
  agrees: boolean
  /** Whether the phone has other apps. */
  hasApps: boolean
  /** Comes back from other apps by their buttons; by the app switcher, they call nobody back. */
  finishes: boolean
  isOutside: boolean
  /** The entry of a sheet that gets tapped. 0 leaves it. */
  sheet: number
  /** What lies in the album. */
  album: string[]
  /** What the scanned code says. */
  code: string
}

/** Listeners by event, as the runtime keeps them in several places. */
export function emitter() {
  const lists: Record<string, Answer[] | undefined> = {}
  return {
    addEventListener: (name: string, listener: Answer) => void (lists[name] ??= []).push(listener),
    removeEventListener: (name: string, listener: Answer) =>
      void (lists[name] = lists[name]?.filter((other) => other !== listener)),
    fire: (name: string, event: object = {}) => lists[name]?.forEach((listener) => listener(event)),
  }
}

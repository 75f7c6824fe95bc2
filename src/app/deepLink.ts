import { decoded } from '@/lib/outside'
import { launchArgument } from '@/platform/launch'
import { isPage } from './navigation'

let isTaken = false

/** The page that another app's link to `vrn://…` names, if this run began with one. It is told once. */
export function deepLink() {
  const path = isTaken ? '' : decoded(launchArgument().split('vrn://')[1] ?? '')
  isTaken = true
  // The home tab, which asks, stands already.
  return path && path !== 'index/index' && isPage(`/pages/${path}`) ? `/pages/${path}` : undefined
}

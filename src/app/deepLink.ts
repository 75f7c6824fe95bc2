import { decoded } from '@/lib/outside'
import { launchArgument } from '@/platform/launch'
import { openAddress } from './navigation'

/** Opens the page that another app's link to `vrn://…` names, if this run began with one. */
export function openDeepLink() {
  const path = decoded(launchArgument().split('vrn://')[1] ?? '')
  if (path) openAddress(`/pages/${path}`)
}

import { isMiniProgram } from './ownStore'

/** Back to the app. False: this isn't the mini program. */
export function leaveMiniProgram() {
  if (isMiniProgram) window.frameElement!.dispatchEvent(new Event('leave'))
  return isMiniProgram
}

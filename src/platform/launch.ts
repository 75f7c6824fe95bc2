import { virtualPhone } from './virtualPhone'

export const launchArgument = () => virtualPhone.settings.launchArgument

export const clearLaunchArgument = () => virtualPhone.set({ launchArgument: '' })

/** A browser shows no splash screen. */
export const closeSplashScreen = () => {}

/**
 * Keeps no copy: reading and clearing go straight to the runtime.
 */
export const launchArgument = () => plus.runtime.arguments ?? ''

export const clearLaunchArgument = () => {
  plus.runtime.arguments = ''
}

export const closeSplashScreen = () => plus.navigator.closeSplashscreen()

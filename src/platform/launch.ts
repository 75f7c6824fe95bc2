/** Another app's link reaches a browser as `/?launch=vrn://…`. */
let argument = new URLSearchParams(location.search).get('launch') ?? ''

/** The address that another app has opened this one with. */
export const launchArgument = () => argument

/** It has been followed. */
export const clearLaunchArgument = () => {
  argument = ''
}

/** A browser shows no splash screen. */
export const closeSplashScreen = () => {}

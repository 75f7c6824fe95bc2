/** Another app's link reaches a browser as `/?launch=vrn://…`. */
let argument = new URLSearchParams(location.search).get('launch') ?? ''

export const launchArgument = () => argument

export const clearLaunchArgument = () => {
  argument = ''
}

/** A browser shows no splash screen. */
export const closeSplashScreen = () => {}

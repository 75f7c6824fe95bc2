/** The server that the app was loaded from. */
export const appOrigin = () => location.origin

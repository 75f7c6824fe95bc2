/** There, the `web-view` tells by itself. */
export const hearHostedPage = (_address: string, _posted: () => void) => () => {}

/** How many pages lie behind the one in front. */
export const pagesBehind = () => getCurrentPages().length - 1

/** Nothing reloads a phone's page. */
export const placeInHistory = (): { back?: string; forward?: string } => ({})
export const nameForward = (_forward: string) => {}

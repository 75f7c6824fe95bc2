/** How many pages lie behind the one in front. The browser still knows them after a reload: vite/libraries.ts. */
export const pagesBehind = (): number => history.state?.pagesBehind ?? 0

/** The address in front, and the one to which this page had led before "back". */
export const placeInHistory = (): { current?: string; forward?: string } => globalThis.history?.state ?? {}

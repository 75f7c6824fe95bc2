/** How many pages lie behind the one in front. The browser still knows them after a reload: vite/libraries.ts. */
export const pagesBehind = (): number => history.state?.pagesBehind ?? 0

/** The address of the page behind, and the one to which this page had led before "back". */
export const placeInHistory = (): { back?: string; forward?: string } => globalThis.history?.state ?? {}

/** For a page that leads on a moment later: a reload before that finds it there already. */
export const nameForward = (forward: string) => globalThis.history?.replaceState({ ...history.state, forward }, '')

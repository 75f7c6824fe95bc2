export { filesIn, ownFile } from './virtualFiles'

/** A path that a phone's part has told, as pages can show it. */
export const fileAddress = (path: string) => path

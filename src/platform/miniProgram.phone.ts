/** In the app itself, its page is one like any other. */
export const leaveMiniProgram = () => false

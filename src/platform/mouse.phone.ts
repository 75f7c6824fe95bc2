/**
 * Does nothing: fingers on a phone's screen already send touches.
 */
export const mouseAsFinger = () => {}

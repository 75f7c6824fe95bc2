/** On a phone a video that starts by itself can be heard. */
export const startsSilently = false

/** Browsers let a video start by itself only without sound. */
export const startsSilently = true

/** A picture as another app can take it, wherever it came from, and its size. */
export const localPicture = (picture: string) => uni.getImageInfo({ src: picture })

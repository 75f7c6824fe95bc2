/** Shows one picture in full. */
export const previewPicture = (url: string) => uni.previewImage({ urls: [url] })

export const compressPicture = async (src: string, size = {}) =>
  (await uni.compressImage({ src, ...size })).tempFilePath

/** The runtime tells a video's size in kB. */
export async function chooseVideo(sourceType: ('album' | 'camera')[]) {
  const { tempFilePath, duration } = await uni.chooseVideo({ sourceType })
  const { size } = await uni.getFileInfo({ filePath: tempFilePath })
  return { tempFilePath, size, duration }
}
